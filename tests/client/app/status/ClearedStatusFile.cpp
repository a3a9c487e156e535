#include <gtest/gtest.h>

#include "client/app/status/VersionCheckModule.h"

namespace game {
namespace {

// Forgets the status file after each test, since it lies on the device of that test.
class ClearedStatusFile : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override { VersionCheckModule::statusFile.clear(); }
};

[[maybe_unused]] const bool isCleared = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new ClearedStatusFile);
    return true;
}();

} // namespace
} // namespace game
