/*
 * Checks how progress through a weekly guide is counted, stored, sent and replaced. The fixture
 * owns a registry with a guide table and an info set to week 2; tests add entries with target
 * counts, feed progress in as rows or increments, and ask which ids are begun, completed or
 * rewarded. Rows and table entries meet by id, and the targets come from the thumbnails of an
 * entry. The current week follows from the number of days since a fixed basis, so tests about
 * seasons hold a TestClock while they ask.
 */
#include "records/fieldguide/FieldGuideInfo.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/collections/FieldGuideTable.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "records/fieldguide/FieldGuideInfoSchema.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/FieldValues.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::StartsWith;

class FieldGuide : public testing::Test {
protected:
    // Week 2 of 4 of the guide.
    FieldGuide() {
        // The highest week among the rows sets the length of the cycle, so this one row without
        // targets makes it 4.
        addRow(guide, 90).week = 4;
        info.SetWeeks(2);
    }

    // Adds an entry for week 2, the week of info, with one thumbnail per target count. An empty
    // list gives an entry without targets. The reference lets a test change the row afterwards.
    FieldGuideData& entry(int32_t id, std::initializer_list<int32_t> counts) {
        FieldGuideData& row = addRow(guide, id);
        row.week = 2;
        for (const int32_t count : counts) row.thumbnails.push_back({.count = count});
        return row;
    }
    // Counts that a test leaves out are 0, because the array is filled up: {5} becomes 5, 0, 0, 0,
    // 0.
    static FieldGuideInfo::Schema progress(int32_t id, std::array<int32_t, 5> counts, int32_t week = 2) {
        auto row = std::make_shared<FieldGuideInfoSchema>(7, id);
        row->week = week;
        row->counts = counts;
        return row;
    }

    TestRegistry registry;
    // Refers into registry and is initialised from it, so it has to stay declared after it.
    FieldGuideTable& guide = registry.addTable<FieldGuideTable>();
    FieldGuideInfo info;
};

TEST_F(FieldGuide, GoesThroughTheWeeksOfItsTable) {
    EXPECT_EQ(FieldGuideInfo::CheckWeek(0), 1);
    // Seven days make a week: 27 / 7 = 3 is the fourth week, and day 28 starts the cycle again.
    EXPECT_EQ(FieldGuideInfo::CheckWeek(27), 4);
    EXPECT_EQ(FieldGuideInfo::CheckWeek(28), 1);
    addRow(guide, 91).week = 5; // a patch
    // With five weeks in the table day 28 no longer wraps: 28 / 7 = 4 is the fifth week.
    EXPECT_EQ(FieldGuideInfo::CheckWeek(28), 5);

    // Without a table there is no cycle: day 27 falls into week 1, and the info matches week 1
    // although it was set to week 2.
    Data::Clear();
    EXPECT_EQ(FieldGuideInfo::CheckWeek(27), 1);
    EXPECT_TRUE(info.IsMatchWeek(1));
}

TEST_F(FieldGuide, TakesUpStoredProgressWhenTheSeasonArrives) {
    entry(1, {5});
    entry(2, {5, 1});
    // Without targets nothing can be short, so a row of zero counts is enough to complete this
    // entry.
    entry(3, {}).specialreward = true;
    // Row 4 has no entry in the table, and old belongs to week 1 while the clock below stands in
    // week 2. Of the two rows for id 1, the one of the current week has to win.
    const auto done = progress(1, {5}), begun = progress(2, {5}), special = progress(3, {}),
               gone = progress(4, {100, 100, 100, 100, 100}), old = progress(1, {}, 1);
    done->rewarded = true;
    // Eight days after the basis is 8 / 7 = 1, the second week.
    const TestClock clock(TimeUtil::timebasis() + 8 * DateTimeOffset::ticksPerDay);
    FieldGuideInfo stored({done, begun, special, gone, old});
    stored.UpdateSeasonInfo({.phase = 3});

    EXPECT_EQ(stored.GetWeeks(), 2);
    EXPECT_TRUE(stored.CheckWeeks());
    EXPECT_THAT(stored.GetExpiredList(), ElementsAre(old));
    // The receiver has to give the same answers as the sender, so the questions below go to both.
    const std::shared_ptr<const FieldGuideInfo> sent = roundTrip(stored);
    for (const FieldGuideInfo* some : {&std::as_const(stored), sent.get()}) {
        EXPECT_THAT(some->GetInfoKeys(), ElementsAre(1, 2, 3, 4));
        // The test sets no completed flag; it is derived from the count, 5 of 5.
        EXPECT_TRUE(some->GetSchema(1)->completed);
        EXPECT_TRUE(some->IsCompleted(1) && !some->IsCompleting(1));
        // The first target of entry 2 is met with 5 of 5, the second stands at 0 of 1.
        EXPECT_TRUE(!some->IsCompleted(2) && some->IsCompleting(2));
        EXPECT_TRUE(!some->IsCompleted(4) && some->IsCompleting(4)) << "is in no table any more";
        EXPECT_TRUE(some->IsElementRewarded(1) && !some->IsElementRewarded(3));
        // Entry 3 is listed as specially rewarded although the test marks just the row of entry 1
        // as rewarded.
        EXPECT_TRUE(some->IsSpecialRewarded(3) && !some->IsSpecialRewarded(1));
        // Entries 1 and 3.
        EXPECT_EQ(some->GetCompletedCount(FieldGuideType::Hunt), 2);
        EXPECT_EQ(some->GetElementRewardedCount(FieldGuideType::Hunt), 1);
        EXPECT_EQ(some->GetCompletedCount(FieldGuideType::Acquisition), 0);
    }

    stored.refresh();
    EXPECT_EQ(stored.GetInfoVals().size(), 4);
    // UpdateDatas replaces the rows instead of adding to them: handed nothing but the row of week
    // 1, the info has none left for week 2.
    stored.UpdateDatas(stored.GetExpiredList());
    EXPECT_TRUE(stored.GetInfoVals().empty());
    EXPECT_THAT(stored.GetExpiredList(), ElementsAre(old));
}

TEST_F(FieldGuide, SendsTheCountsBetweenTheListsOfIds) {
    info.SetCompletings(6, {7});
    info.AddCompleted(1);
    info.AddElementRewarded(2);
    info.AddSpecialRewarded(3);
    FieldValues sent(false);
    info.sync(sent);
    // ElementsAre fixes the order as well as the content, so moving a field in sync shows up here.
    EXPECT_THAT(sent.values, ElementsAre("huntCount=02 01", StartsWith("completed_hunt="), "hunt_k=02 06",
                                         StartsWith("hunt_v="), StartsWith("element_rewarded_hunt="),
                                         StartsWith("special_rewarded_hunt=")));
}

TEST_F(FieldGuide, CountsTowardsTheTargetsOfAnEntry) {
    entry(1, {10, 2});
    EXPECT_FALSE(info.IsCompleting(1));
    // After the id come the index of the target, the amount, the upper and the lower bound. Places
    // before the index are filled with 0.
    EXPECT_THAT(info.AddCompletings(1, 1, 8, 10, 0), ElementsAre(0, 8));
    // 8 + 5 = 13 is cut to the upper bound.
    EXPECT_THAT(info.AddCompletings(1, 1, 5, 10, 0), ElementsAre(0, 10));
    // 10 - 50 = -40 is raised to the lower bound.
    EXPECT_THAT(info.AddCompletings(1, 1, -50, 10, 3), ElementsAre(0, 3));
    // The counts are now 0 of 10 and 3 of 2. Without an index one target that is still short is
    // enough; with an index that target needs a count above 0 and below its goal.
    EXPECT_TRUE(info.IsCompleting(1));
    EXPECT_FALSE(info.IsCompleting(1, 0)) << "not begun";
    EXPECT_FALSE(info.IsCompleting(1, 1)) << "has enough";

    info.AddCompletings(1, 0, 9, 10, 0);
    EXPECT_TRUE(info.IsCompleting(1, 0));
    info.AddCompletings(1, 0, 1, 10, 0);
    // Both targets are met, 10 of 10 and 3 of 2. AddCompleted then moves the entry to the
    // completed ones and drops its counts.
    EXPECT_FALSE(info.IsCompleting(1));
    info.AddCompleted(1);
    EXPECT_FALSE(info.GetCompletings(1));
    EXPECT_TRUE(info.IsCompleted(1));
}

TEST_F(FieldGuide, WritesCountsToTheRowOfAnEntry) {
    // Entry 1 has no row in the guide here. Three counts above 0 give a completed row, and the
    // places left over are 0.
    const auto row = info.UpdateSchema(1, FieldGuideType::Hunt, 2, {1, 2, 3});
    EXPECT_THAT(row->counts, ElementsAre(1, 2, 3, 0, 0));
    EXPECT_TRUE(row->completed);
    // The existing row is changed in place and keeps week 2 although 3 is passed. The 0 among the
    // new counts takes completed back.
    EXPECT_EQ(info.UpdateSchema(1, FieldGuideType::Hunt, 3, {1, 0}), row);
    EXPECT_FALSE(row->completed);
    EXPECT_EQ(row->week, 2);
}

TEST_F(FieldGuide, DevelopersCompleteEntriesAtOnce) {
    entry(1, {5, 3});
    info.UpdateDatas({progress(1, {1})});
    FieldGuideInfo::Schema done;
    // The count jumps from 1 to the targets 5 and 3, and the callback gets the very row that the
    // info holds.
    info.ClearMission(7, 1, [&](const auto& row) { done = row; });
    EXPECT_TRUE(info.IsCompleted(1));
    ASSERT_EQ(info.GetSchema(1), done);
    EXPECT_THAT(done->counts, ElementsAre(5, 3, 0, 0, 0));
    // Id 99 has no entry in the guide, so no row appears for it.
    info.ClearMission(7, 99, nullptr);
    EXPECT_THAT(info.GetInfoKeys(), ElementsAre(1));
}

TEST_F(FieldGuide, LeavesOutRowsThatADamagedMessageLacks) {
    entry(1, {5});
    Dictionary<int32_t, FieldGuideInfo::Schema> rows;
    rows.add(1, nullptr);
    rows.add(2, progress(2, {1}));
    // Writes the fields in the order in which FieldGuideInfo reads them, with empty lists and a
    // count of 0, so that the null row is what the reader has to cope with.
    const Visit damaged{[&](ISynchronizer& s) {
        int32_t huntCount = 0;
        std::vector<int32_t> completed, elementRewarded, specialRewarded;
        s.sync("_infos", rows);
        s.sync("huntCount", huntCount);
        for (auto* const ids : {&completed, &elementRewarded, &specialRewarded}) s.sync("ids", *ids);
    }};
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(damaged);
    SynchronizerMem s(bytes);
    FieldGuideInfo read;
    read.sync(s);
    EXPECT_THAT(read.GetInfoKeys(), ElementsAre(2));
    // Entry 1 got no row from the message, yet it can still be completed from the guide, also
    // without a callback.
    read.ClearMission(7, 1, nullptr);
    EXPECT_TRUE(read.IsCompleted(1));
}

TEST_F(FieldGuide, ShowsEntriesThatSuitTheLevel) {
    auto& spawns = registry.addTable<SpawnInfoTable>();
    auto& items = registry.addTable<ItemTable>();
    loadItemTypes("Ring,1\nBelt,2\nHat,3");
    // 51 lies just above the level 50 that is passed to UpdateSeedData below.
    const int32_t levels[] = {50, 51, 10};
    for (int32_t i = 0; i < 3; ++i) {
        auto& spawn = addRow(spawns, "field." + std::to_string(i));
        spawn.race = RaceType::create(std::to_string(i));
        spawn.level = levels[i];
        // A hunt entry names the race of the spawn, not the id of its row. Writing to
        // thumbnails[0] needs at least one target in the list.
        entry(i + 1, {1}).thumbnails[0].tid = std::to_string(i);

        const ItemType type{i + 1};
        addRow(items, type).rank = i + 9;
        auto& acquisition = entry(i + 11, {1});
        acquisition.type = FieldGuideType::Acquisition;
        // Acquisition entries name their item by the name of its type, as loaded above.
        acquisition.thumbnails[0].tid = EnumUtil<ItemType>::ToString(type);
    }
    entry(4, {});                          // without targets
    entry(5, {1}).thumbnails[0].tid = "5"; // which appears nowhere

    guide.OnPostLoadData(true);
    const TestClock clock(TimeUtil::timebasis() + 8 * DateTimeOffset::ticksPerDay);
    FieldGuideInfo::UpdateSeedData(3, FieldGuideInfo::AddCntLimit, 50);
    EXPECT_TRUE(FieldGuideInfo::IsAvailableSeed());
    // Positions count from 0: the spawns of level 50 and 10 suit level 50, the one of 51 does not.
    // Entries 4 and 5 are left out too, one without a target and one with a race that no spawn
    // has.
    EXPECT_THAT(*FieldGuideInfo::fieldguideContainers[0], ElementsAre(0, 2));
    // At level 50 the ranks 9 and 10 suit and 11 does not.
    EXPECT_THAT(*FieldGuideInfo::fieldguideContainers[1], ElementsAre(0, 1));
}

} // namespace
} // namespace game
