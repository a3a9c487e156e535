#pragma once

#include <memory>

#include <gtest/gtest.h>

#include "core/log/Logger.h"

namespace game {

// What the tests of a program log. A test that fails or crashes shows its own warnings and errors, and
// nothing of all others; with TEST_LOG=1 in the environment every line comes at once.
class TestLog : public testing::EmptyTestEventListener {
public:
    TestLog(); // for the whole program

    // The outputs outside of a LogCapture.
    static void use();

    void OnTestStart(const testing::TestInfo&) override;
    void OnTestEnd(const testing::TestInfo& test) override;
};

} // namespace game
