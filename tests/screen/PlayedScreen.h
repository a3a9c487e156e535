#pragma once

#include <gtest/gtest.h>

#include <string>

#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"

namespace game {

// A hero in a field, in a window that shows what he opens. Its tests are skipped where there is no display.
class PlayedScreen : public testing::Test {
protected:
    explicit PlayedScreen(const char* field = "Village", int32_t level = 12)
        : play(field, "Crusader", level) {}

    void SetUp() final {
        if (!window) GTEST_SKIP() << "no display";
        play.client.wait(6); // the name of the field has been told
        prepare();
    }
    virtual void prepare() {} // before each test

    // Takes the picture once what has just opened stands still.
    void look(const std::string& name) {
        play.client.wait(0.6f);
        window.lookUprightToo(name);
    }

    PlayedField play;
    TestWindow window{play.client};
};

} // namespace game
