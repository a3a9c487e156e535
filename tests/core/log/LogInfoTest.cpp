/*
 * Checks that log categories enter a shared list when built, in that order, and leave it when
 * destroyed.
 */
#include "core/log/LogInfo.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(LogInfo, EveryCategoryIsListedWhileItLives) {
    const std::vector<LogInfo*> before = LogInfo::GetLogInfos();
    {
        LogInfo battle("battle", 4, {"server"});
        LogInfo shop("shop", {});
        battle.logFlagByTag = 1;
        // 4 from the constructor and 1 by tag give 5.
        EXPECT_EQ(battle.GetFlag(), 5);
        std::vector<LogInfo*> expected = before;
        expected.insert(expected.end(), {&battle, &shop});
        EXPECT_EQ(LogInfo::GetLogInfos(), expected);
    }
    EXPECT_EQ(LogInfo::GetLogInfos(), before);
}

} // namespace
} // namespace game
