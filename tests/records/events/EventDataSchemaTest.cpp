/*
 * Checks the row that keeps a player's progress in an event: the day it began, a bit for each
 * reward taken, and 28 progress numbers. The numbers are general storage; a quest can be written
 * into them and built from them again.
 */
#include "records/events/EventDataSchema.h"

#include <gtest/gtest.h>

#include "core/json/JsonSerialize.h"
#include "data/events/EventDataInfo.h"
#include "state/quests/QuestInfo.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

TEST(EventDataSchema, BeginsOnTheFirstDay) {
    const TestClock clock(TimeUtil::FromUSec(1'700'000'000));
    EventDataInfo event;
    // Needs more than 32 bits, so an id cut short on its way into the row would not match.
    event.eventId = 1ull << 40;
    event.serverIdx = 3;
    // Attendance starts with 0 rewarded days, whereas the other two types start at -1.
    for (const auto& [type, rewardedDay] :
         std::initializer_list<std::pair<EventDataType, int32_t>>{{EventDataType::Attendance_7, 0},
                                                                  {EventDataType::Achievement, -1},
                                                                  {EventDataType::PremiumPass, -1}}) {
        event.eventType = type;
        const EventDataSchema row(7, event);
        EXPECT_EQ(row.rewardedDay, rewardedDay) << static_cast<int32_t>(type);
        EXPECT_EQ(row.eventId(), event.eventId);
        EXPECT_EQ(row.serveridx, 3);
        EXPECT_EQ(row.day, 1);
        EXPECT_EQ(row.startTime, 1'700'000'000);
    }
}

TEST(EventDataSchema, MarksTheDaysWhoseRewardsWereTaken) {
    EventDataSchema row;
    row.passRewardInfoBit(3);
    row.passRewardInfoBit(63);
    // Bits are taken modulo 64, so 67 is bit 3 again. Bit 35 must stay clear below: a shift of 32
    // bits would mistake it for 3.
    EXPECT_TRUE(row.checkRewardInfoBit(3) && row.checkRewardInfoBit(67) && row.checkRewardInfoBit(63));
    EXPECT_FALSE(row.checkRewardInfoBit(4) || row.checkRewardInfoBit(0) || row.checkRewardInfoBit(35));
}

TEST(EventDataSchema, HasProgressNumbersByPosition) {
    EventDataSchema row;
    // With true a value is only ever raised, so 10 does not replace 12. With false it is set as
    // given.
    row.setProgressByPos(5, 12, true);
    row.setProgressByPos(5, 10, true);
    EXPECT_EQ(row.getProgressByPos(5), 12);
    row.setProgressByPos(5, 10, false);
    EXPECT_EQ(row.getProgressByPos(5), 10);
    // A negative amount is ignored, so 10 becomes 14 and not 11. A sum that is too large stops at
    // INT32_MAX.
    row.addProgressByPos(5, -3);
    row.addProgressByPos(5, 4);
    EXPECT_EQ(row.getProgressByPos(5), 14);
    row.addProgressByPos(5, INT32_MAX);
    EXPECT_EQ(row.getProgressByPos(5), INT32_MAX);

    // Positions run from 0 to 27. Others are ignored when written and read as 0.
    for (const int32_t pos : {-1, 27, 28}) row.setProgressByPos(pos, 9, false);
    EXPECT_EQ(row.getProgressByPos(-1), 0);
    EXPECT_EQ(row.getProgressByPos(27), 9);
    EXPECT_EQ(row.getProgressByPos(28), 0);
}

TEST(EventDataSchema, KeepsAQuest) {
    QuestInfo quest;
    quest.questId = 501;
    quest.taskIdx = 2;
    quest.cur = 30;
    EventDataSchema row;
    row.applyByQuestInfo(quest);
    EXPECT_EQ(row.getProgressByPos(0), 501);
    const QuestInfo kept = row.BuildQuestInfo();
    EXPECT_EQ(kept.questId, 501);
    EXPECT_EQ(kept.taskIdx, 2);
    EXPECT_EQ(kept.cur, 30);
}

// Rewards that open events are written as JSON.
TEST(EventDataSchema, HasAJsonForm) {
    EventDataSchema row(7, 40, 3);
    row.setProgressByPos(0, 5, false);
    row.setProgressByPos(27, 6, false);
    const std::string json = JsonSerialize::serializeToJson(row, false, false, true);
    // Names count from 1, so position 0 is progressValue_1 and position 27 is progressValue_28.
    // Numbers that are 0 are left out, and reading brings them back as 0.
    EXPECT_EQ(json, R"({"teamId":7,"subId":40,"serveridx":3,"progressValue_1":5,"progressValue_28":6})");
    const auto read = JsonSerialize::parseJson<EventDataSchema>(json);
    EXPECT_EQ(read->progressValues, row.progressValues);
}

} // namespace
} // namespace game
