/*
 * Checks when an event is active, which rewards it hands out for a day or step, when it can be
 * deleted, and how it reads, writes and updates its data. Most tests build an event with eventOf
 * from short position and day pairs and compare the result through positions. The event type
 * decides how a reward number is understood, so several tests change eventType on the same object
 * and ask again. Times come from a TestClock, which has to live as long as the calls that depend
 * on it.
 */
#include "data/events/EventDataInfo.h"

#include <gtest/gtest.h>

#include "records/events/EventDataSchema.h"
#include "records/mail/MailRewardItem.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

using Include = EventDataInfo::IncludeRewardType;

// The few reward fields that decide a lookup; eventOf copies them into real reward units.
struct Unit {
    int32_t pos;
    int32_t dayOrStep;
    bool allDay = false;
};

// Adds the units in the order given and does not call OnAdded, so a test that needs the lists
// built there has to call it itself.
EventDataInfo eventOf(EventDataType type, std::initializer_list<Unit> units = {}) {
    EventDataInfo event;
    event.eventType = type;
    for (const Unit& unit : units) {
        auto& added = event.rewards.edit().emplace_back(std::make_shared<EventRewardItemUnit>());
        added->pos = unit.pos;
        added->dayOrStep = unit.dayOrStep;
        added->allDay = unit.allDay;
    }
    return event;
}

// Keeps the order of the units, so a comparison checks the sorting of a result as well as its
// content.
std::vector<int32_t> positions(const EventDataInfo::Units& units) {
    std::vector<int32_t> found;
    for (const auto& unit : units) found.push_back(unit->pos);
    return found;
}

// Both ends of the time span belong to it: 100 and 200 are active, 99 and 201 are not. The hours
// are a second condition on top. They are taken from the clock and not from the argument, which is
// why the loop sets the clock and keeps passing 150.
TEST(EventDataInfo, IsActiveBetweenItsTimesAndInItsHours) {
    TestClock clock(TestClock::utc(2024, 5, 1, 23));
    EventDataInfo event;
    event.startTime = 100;
    event.endTime = 200;
    EXPECT_FALSE(event.isActivated(99));
    EXPECT_TRUE(event.isActivated(100));
    EXPECT_TRUE(event.isActivated(200));
    EXPECT_FALSE(event.isActivated(201));

    event.useActiveTime = true;
    // The start hour is included and the end hour is not. A start later than the end reaches past
    // midnight, so 22 to 2 is open at 23 and at 1 but closed at 2. Equal hours, as in 9 to 9, give
    // an empty span and not a whole day.
    struct {
        int32_t start, end, hour;
        bool active;
    } cases[] = {{22, 2, 23, true}, {22, 2, 1, true},   {22, 2, 2, false}, {22, 2, 21, false},
                 {9, 12, 9, true},  {9, 12, 12, false}, {9, 12, 8, false}, {9, 9, 9, false}};
    for (const auto& c : cases) {
        clock.set(TestClock::utc(2024, 5, 1, c.hour));
        event.activeTimeStartHour = c.start;
        event.activeTimeEndHour = c.end;
        EXPECT_EQ(event.isActivated(150), c.active) << c.start << " to " << c.end << " at " << c.hour;
        // Open hours do not help an event whose end time has passed.
        EXPECT_FALSE(event.isActivated(201));
    }
}

// The same three units are asked for under different types. Attendance_7 takes number 3 as
// position 2, and 0 gives the same reward as 1. Connect also counts from one, so 6 finds the units
// with dayOrStep 5, while PremiumPass finds them with 5 itself. GlobalDrop compares the position
// directly. Hottime gives all units for 0 and none for 1. Where several units match, they keep the
// order of the list, here 2 before 1.
TEST(EventDataInfo, FindsTheRewardsOfADayOrStep) {
    struct {
        EventDataType type;
        int32_t num;
        std::vector<int32_t> found;
        int32_t maxRewardNum;
    } cases[] = {
        {EventDataType::Attendance_7, 1, {0}, 3}, // by day, found by position
        {EventDataType::Attendance_7, 0, {0}, 3}, //
        {EventDataType::Attendance_7, 3, {2}, 3}, //
        {EventDataType::Connect, 6, {2, 1}, 6},   // by day, found by day
        {EventDataType::PremiumPass, 5, {2, 1}, 6}, {EventDataType::GlobalDrop, 2, {2}, 2},
        {EventDataType::Hottime, 0, {2, 0, 1}, 0},  {EventDataType::Hottime, 1, {}, 0},
    };
    for (const auto& c : cases) {
        EventDataInfo event = eventOf(c.type, {{2, 5}, {0, 6}, {1, 5}});
        EXPECT_EQ(positions(event.GetRewardItems(c.num, Include::None)), c.found)
            << static_cast<int>(c.type) << " " << c.num;
        EXPECT_EQ(event.GetMaxRewardNum(), c.maxRewardNum);
    }
    // An event with no rewards answers -1, which differs from the 0 that Hottime gives when it has
    // some.
    EXPECT_EQ(eventOf(EventDataType::Connect).GetMaxRewardNum(), -1);
}

// The unit at position 2 is meant for all days. It is left out with None, and it comes before the
// units of day 7 with IncludeAllDays. Its own day 9 is missing from the step keys, yet it still
// counts for the highest reward number.
TEST(EventDataInfo, RewardsOfEveryDayComeFirst) {
    EventDataInfo event = eventOf(EventDataType::PremiumPass, {{0, 7}, {1, 3}, {2, 9, true}, {3, 7}});
    event.OnAdded();
    EXPECT_EQ(positions(event.GetRewardItems(7, Include::None)), (std::vector{0, 3}));
    EXPECT_EQ(positions(event.GetRewardItems(7, Include::IncludeAllDays)), (std::vector{2, 0, 3}));
    EXPECT_EQ(positions(event.GetRewardItems(0, Include::AllRewards)), (std::vector{2, 0, 3, 1}));
    EXPECT_EQ(event.getRewardStepKeys(), (std::vector{3, 7}));
    EXPECT_EQ(event.GetMaxRewardNum(), 9);

    // A second OnAdded does not add to the lists again. The unit appended here belongs to day 7
    // too, but the result stays 0 and 3.
    event.rewards.edit().push_back(event.rewards[0]); // after the list was built
    event.OnAdded();
    EXPECT_EQ(positions(event.GetRewardItems(7, Include::None)), (std::vector{0, 3}));
}

// The days of a pass count from one: with a start on May 1, the clock's May 3 is day 3, so only
// subType 3 can make progress. Day 0 never matches. Other types skip the comparison, as Connect
// shows with subType still at 4.
TEST(EventDataInfo, APremiumPassMakesProgressOnItsOwnDay) {
    const TestClock clock(TestClock::utc(2024, 5, 3, 12));
    EventDataInfo event = eventOf(EventDataType::PremiumPass);
    event.SetStartDateTime(TestClock::utc(2024, 5, 1));
    for (const auto& [day, able] : {std::pair(0u, false), {2u, false}, {3u, true}, {4u, false}}) {
        event.subType = day;
        EXPECT_EQ(event.isTodayProgressAble(), able) << day;
    }
    event.eventType = EventDataType::Connect;
    EXPECT_TRUE(event.isTodayProgressAble());
}

// The time limit is the number of rewards plus 7 days, counted from the row's start time. Two
// rewards and a start on May 1 give May 10 at midnight; that moment itself is still within the
// limit, one second later is not. A row whose start time is not set does not expire.
TEST(EventDataInfo, AStarterPackEndsByTimeOrWhenAllWasTaken) {
    TestClock clock(TestClock::utc(2024, 5, 10));
    EventDataInfo pack = eventOf(EventDataType::StarterPack, {{0, 0}, {1, 0}});
    EventDataSchema row;
    EXPECT_FALSE(pack.isDeleteAble_StartPack_Time(row));
    row.startTime = TimeUtil::ToUSec(TestClock::utc(2024, 5, 1));
    EXPECT_FALSE(pack.isDeleteAble_StartPack_Time(row)); // 2 + 7 days are not over yet
    clock.set(TestClock::utc(2024, 5, 10, 0, 0, 1));
    EXPECT_TRUE(pack.isDeleteAble_StartPack_Time(row));

    row.passRewardInfoBit(2);
    EXPECT_FALSE(pack.isDeleteAble_StartPack_Reward(row));
    row.passRewardInfoBit(1);
    EXPECT_TRUE(pack.isDeleteAble_StartPack_Reward(row));
    // With no rewards in the pack there is nothing left to take, so even an untouched row can go.
    EXPECT_TRUE(eventOf(EventDataType::StarterPack).isDeleteAble_StartPack_Reward(EventDataSchema()));

    // The row is both expired and fully taken by now, so the two refusals come from the event type
    // alone.
    EventDataInfo other = eventOf(EventDataType::Attendance_7);
    EXPECT_FALSE(other.isDeleteAble_StartPack_Time(row));
    EXPECT_FALSE(other.isDeleteAble_StartPack_Reward(row));
}

// One matching reward is enough to make the whole event a special one. The first task type goes by
// dayOrStep: the second unit in the list has step 1 and wins over the first one with step 2.
TEST(EventDataInfo, MissionsAreToldByTheirTasks) {
    EventDataInfo event = eventOf(EventDataType::Achievement, {{0, 2}, {1, 1}});
    EXPECT_FALSE(event.isSpecialType());
    event.rewards[0]->achievementTaskType = AchievementTaskType::SpecialCraft;
    event.rewards[1]->achievementTaskType = AchievementTaskType::LevelMailReward;
    EXPECT_TRUE(event.isSpecialType());
    EXPECT_TRUE(event.isSpecialCraft());
    EXPECT_FALSE(event.isSpecialQuest());
    EXPECT_EQ(event.getFirstAchievementTaskType(), AchievementTaskType::LevelMailReward);
    EXPECT_TRUE(event.isServerOnly());
    EXPECT_EQ(eventOf(EventDataType::Achievement).getFirstAchievementTaskType(), AchievementTaskType::None);

    // The rewards keep their task types here. They stop counting because the event is no longer an
    // Achievement.
    event.eventType = EventDataType::Connect;
    EXPECT_FALSE(event.isSpecialType());
    EXPECT_FALSE(event.isServerOnly());
}

// Update returns whether it changed anything. A different start time or reward list is neither
// reported nor copied, while end time, title and subType are taken over. A second call with the
// same data therefore returns false.
TEST(EventDataInfo, TakesOverWhatMayChange) {
    EventDataInfo event = eventOf(EventDataType::BattlePass);
    EventDataInfo newer = eventOf(EventDataType::BattlePass, {{1, 1}});
    newer.startTime = 5;
    EXPECT_FALSE(event.Update(newer));
    EXPECT_EQ(event.startTime, 0u);
    EXPECT_TRUE(event.rewards.empty());

    newer.endTime = 9;
    newer.title = "Spring";
    newer.subType = 4;
    EXPECT_TRUE(event.Update(newer));
    EXPECT_EQ(event.endTime, 9u);
    EXPECT_EQ(event.GetTitle(), "Spring");
    EXPECT_EQ(event.subType, 4u);
    EXPECT_FALSE(event.Update(newer));

    // The parser answers with an empty text for what it does not know, and the getter then gives
    // the raw text, as the background URL shows.
    EventDataInfo::LocalizedStringParser = [](const Text& text) {
        return text == "Spring" ? Text("Frühling") : Text();
    };
    event.bgurl = "spring.png";
    EXPECT_EQ(event.GetTitle(), "Frühling");
    EXPECT_EQ(event.GetBgUrl(), "spring.png");
    // The parser is static and would stay set for the tests that run later.
    EventDataInfo::LocalizedStringParser = nullptr;
    // The size counts the raw texts, 6 characters for "Spring" and 10 for "spring.png", and not
    // the translated title.
    EXPECT_EQ(event.getSize(), 32 + 6 + 10);
}

// Each value travels as a string, even numbers and booleans. The written text has to equal the one
// that was read, so the order of the keys, the nulls and the spelling of "True" all matter. The
// position is not part of the text and comes from the argument.
TEST(EventDataInfo, ReadsAndWritesRewardTexts) {
    const std::string text =
        R"({"a_day":"2","a_type":"KillFieldBoss","a_target":"Dragon","a_condition":"10","a_accumulate":"True",)"
        R"("a_allday":"False","rate":"0.5","type":"item","id":"1101","level":"3","strengthen":"7",)"
        R"("option0":"11","option1":"12","option2":null,"option3":null,"optionSlotNum":"1","count":"1",)"
        R"("period":"30","isevent":"True"})";
    const auto unit = EventDataInfo::DeserializeRewardInfo(EventDataType::Achievement, 4, text);
    ASSERT_TRUE(unit && unit->rewardItem);
    EXPECT_EQ(unit->pos, 4);
    EXPECT_EQ(unit->dayOrStep, 2);
    EXPECT_EQ(unit->achievementTaskType, AchievementTaskType::KillFieldBoss);
    EXPECT_EQ(unit->rewardItem->period, 30);
    // A fixed part of 26 plus the lengths of the texts: Dragon 6, item 4, 1101 4, then level,
    // strengthen, the two options that are set, the slot number and the count.
    EXPECT_EQ(unit->getSize(), 26 + 6 + 4 + 4 + 1 + 1 + 2 + 2 + 1 + 1);
    EXPECT_EQ(EventDataInfo::SerializeRewardInfo(EventDataType::Achievement, unit.get()), text);

    // Hottime uses a text with a single rate, which lands in the same rate field.
    const auto hot =
        EventDataInfo::DeserializeRewardInfo(EventDataType::Hottime, 3, R"({"increase_rate":"1.5"})");
    ASSERT_TRUE(hot);
    EXPECT_EQ(hot->rate, 1.5f);
    EXPECT_EQ(hot->pos, 3);
    EXPECT_EQ(EventDataInfo::SerializeRewardInfo(EventDataType::Hottime, hot.get()),
              R"({"increase_rate":"1.5"})");
    EXPECT_TRUE(EventDataInfo::SerializeRewardInfo(EventDataType::Hottime, nullptr).absent());
}

// An empty task type is accepted, and so is a number in place of a name: "12" becomes
// KillFieldBoss. Neither text names an item, so the unit is kept with a null rewardItem. An empty
// text and a Hottime rate of 0 add nothing.
TEST(EventDataInfo, DropsUnreadableRewardTexts) {
    const auto mission = [](const std::string& day, const std::string& type) {
        return R"({"a_day":")" + day + R"(","a_type":")" + type +
               R"(","a_condition":"1","a_accumulate":"false","rate":"0"})";
    };
    EventDataInfo event = eventOf(EventDataType::Achievement);
    event.insertReward(0, mission("1", ""));
    event.insertReward(1, mission("1", "12"));
    ASSERT_EQ(event.rewards.size(), 2u);
    EXPECT_EQ(event.rewards[0]->rewardItem, nullptr);
    EXPECT_EQ(event.rewards[1]->achievementTaskType, AchievementTaskType::KillFieldBoss);
    event.insertReward(2, "");
    event.eventType = EventDataType::Hottime;
    event.insertReward(2, R"({"increase_rate":"0"})");
    EXPECT_EQ(event.rewards.size(), 2u);

    event.eventType = EventDataType::Achievement;
    for (const std::string& text : {mission("first", ""), mission("1", "KillNobody"), std::string("{"),
                                    std::string(R"({"a_day":"1"})")}) {
        // A fresh capture for each text, so that a message about one cannot stand in for a missing
        // message about the next.
        const LogCapture log;
        event.insertReward(2, text);
        EXPECT_EQ(event.rewards.size(), 2u) << text;
        EXPECT_FALSE(log.lines().empty()) << text;
    }
}

} // namespace
} // namespace game
