/*
 * Checks the progress a character keeps on collections, stones, crests and the field guide. The
 * tests put a few rows into tables, change the team's records and ask the team for results, which
 * join the two. Several of them look at ids that are in no table, where the answer must be a plain
 * 0, false or null. The field guide tests share a fixture and follow one week from the first kill
 * to its special reward.
 */
#include <gmock/gmock.h>

#include "data/collections/BrekStoneTable.h"
#include "data/collections/CollectionTable.h"
#include "data/collections/CrestBuffTable.h"
#include "data/collections/CrestTable.h"
#include "data/collections/FieldGuideTable.h"
#include "state/TeamInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(TeamInfoCollections, CountsWhatWasGiven) {
    CollectionData rings;
    rings.id = 10;
    rings.materials.resize(2);
    rings.materials[0].matId = "Ring";
    rings.materials[1].matId = "Belt";
    rings.materials[1].count = 5;
    TeamInfo team;
    // Counts are kept by place. Giving to place 1 first fills place 0 with 0, and the next call
    // adds 2 + 1 = 3.
    EXPECT_THAT(team.addCollectionImprint(10, 1, 2), ElementsAre(0, 2));
    EXPECT_THAT(team.addCollectionImprint(10, 1, 1), ElementsAre(0, 3));
    EXPECT_EQ(team.getCollectionImprinted(rings, rings.materials[1]), 3);
    EXPECT_EQ(team.getCollectionImprinted(rings, CollectionMaterial()), 0);

    team.addCollectionsCompleted(10, 99);
    // Once the collection is completed, the answer is the 5 that the row asks for, not the 3 that
    // were counted. A place beyond the materials still gives 0.
    EXPECT_EQ(team.getCollectionImprinted(rings, 1), 5);
    EXPECT_EQ(team.getCollectionImprinted(rings, 2), 0);
    EXPECT_EQ(team.getCollectionEndTime(10), 99);
    EXPECT_EQ(team.getCollectionEndTime(11), 0);
}

TEST(TeamInfoCollections, NoMaterialHasSuchAPlace) {
    const LogCapture log;
    TeamInfo team;
    // A place is an index into a list that grows on demand, so a huge one would allocate without
    // need and a negative one has no entry. Each refusal logs one line and leaves no record
    // behind.
    for (const int32_t place : {-1, 30000, INT32_MAX}) {
        EXPECT_THAT(team.addCollectionImprint(10, place, 1), IsEmpty());
    }
    EXPECT_EQ(team.getCollectionImprinteds(10), nullptr);
    EXPECT_EQ(log.lines().size(), 3);
}

TEST(TeamInfoCollections, AStoneIsPerfectAtItsLastLevel) {
    TestRegistry registry;
    auto& stones = registry.addTable<BrekStoneTable>();
    TeamInfo team;
    const int32_t levels[] = {5, 6, 1};
    for (int32_t i = 0; i < 3; ++i) {
        const int32_t id = 1'000'001 + i;
        addRow(stones, id).buffs.resize(levels[i]);
        if (i < 2) team.collection.AddCollected(id, 4, 0);
        // Levels start at 0, so the last one is the number of buffs minus 1. Level 4 is the end of
        // 5 buffs but not of 6. The third stone was never collected and counts as level 0, which
        // is the last of its single buff.
        EXPECT_EQ(team.isBrekStonePerfect(id), i != 1);
    }
    team.collection.AddCollected(1'000'009, 4, 0); // is in no table
    team.collection.AddCollected(5'000'000, 0, 0);
    EXPECT_FALSE(team.isBrekStonePerfect(1'000'009));
    // The count covers collected stones, so the third one is left out although it is perfect by
    // itself.
    EXPECT_EQ(team.getPerfectBrekStoneCount(), 1);
}

TEST(TeamInfoCollections, ABoardOfOneColour) {
    TestRegistry registry;
    auto& crests = registry.addTable<CrestBuffTable>();
    // Integer division gives the crests 1 and 2 the colour 0 and crest 3 the colour 1.
    for (int32_t id = 1; id <= 3; ++id) addRow(crests, id).color = id / 3;
    TeamInfo team;
    for (int32_t slot = 1; slot < 25; ++slot) team.collection.SetCrestBuff(slot, 1);
    EXPECT_FALSE(team.AllCrestSlotFilled() || team.GetCrestAllBingo());
    // Slot 0 was still empty. Crest 2 is not the same as the others but has their colour, and that
    // is what counts.
    team.collection.SetCrestBuff(0, 2);
    EXPECT_TRUE(team.AllCrestSlotFilled() && team.GetCrestAllBingo());
    team.collection.SetCrestBuff(7, 3);
    EXPECT_FALSE(team.GetCrestAllBingo());

    for (int32_t slot = 0; slot < 25; ++slot) team.collection.SetCrestBuff(slot, 9); // is in no table
    EXPECT_TRUE(team.AllCrestSlotFilled());
    // All slots hold the same id, but without a row there is no colour to compare.
    EXPECT_FALSE(team.GetCrestAllBingo());
}

TEST(TeamInfoCollections, NewCrestsCostMoreWithLockedSlots) {
    TestRegistry registry;
    const TeamInfo team;
    EXPECT_EQ(team.GetCrestPrice(2), nullptr);
    registry.addTable<CrestTable>();
    // The test adds the table without any row of its own, and there is a price nonetheless.
    EXPECT_EQ(team.GetCrestPrice(2)->gold, 2000);
    EXPECT_EQ(team.GetCrestPriceAllChange(2), team.GetCrestPrice(2));
}

class FieldGuideProgress : public testing::Test {
protected:
    // Entries 1 and 2 belong to the current week 2, entry 3 to another week, so its wolves must
    // stay uncounted. Entry 4 has no targets and stands for the special reward after 2 completed
    // entries. OnPostLoadData has to run after the last row is in.
    FieldGuideProgress() {
        add(1, 2, {{"Wolf", 5}, {"Boar", 1}});
        add(2, 2, {{"Wolf", 2}});
        add(3, 1, {{"Wolf", 9}});
        FieldGuideData& special = add(4, 2, {});
        special.specialreward = true;
        special.specialrewardcollectcutline = 2;
        guide.OnPostLoadData(true);
        team.fieldGuideInfo.SetWeeks(2);
    }
    FieldGuideData& add(int32_t id, int32_t week, std::vector<std::pair<const char*, int32_t>> targets) {
        FieldGuideData& entry = addRow(guide, id);
        entry.week = week;
        for (const auto& [tid, count] : targets) entry.thumbnails.push_back({.tid = tid, .count = count});
        return entry;
    }
    // What was told about the entries.
    std::string kill(const char* race, int32_t count) {
        std::string told;
        const auto listener = [&](const char* what) {
            // The text is captured by value because the parameter is gone when the callback runs.
            // The string lives until kill returns, so a reference is enough.
            return [&told, what](int32_t id, FieldGuideType, int32_t, const std::vector<int32_t>& counts) {
                told += what + std::to_string(id) + ":";
                // The counts are written without a gap: 51 means 5 of the first target and 1 of
                // the second.
                for (const int32_t each : counts) told += std::to_string(each);
                told += " ";
            };
        };
        EXPECT_TRUE(team.applyFieldGuideCompletingCount(FieldGuideType::Hunt, race, count, listener("begun "),
                                                        listener("done ")));
        return told;
    }

    TestRegistry registry;
    FieldGuideTable& guide = registry.addTable<FieldGuideTable>();
    TeamInfo team;
};

TEST_F(FieldGuideProgress, CountsATargetInAllEntriesOfTheWeek) {
    EXPECT_EQ(kill("Wolf", 1), "begun 1:1 begun 2:1 ");
    // Entry 2 stands at 1 of 2, and 1 + 3 would be too many. The kills are then dropped for it as
    // a whole, not cut to fit, while entry 1 goes from 1 to 4.
    EXPECT_EQ(kill("Wolf", 3), "begun 1:4 ") << "more than the second asks for";
    // Now neither entry can take 3 more. The call still returns true, which kill checks, because
    // the target is wanted this week.
    EXPECT_EQ(kill("Wolf", 3), "");
    EXPECT_EQ(team.getFieldGuideCompletingCount(1, 0), 4);
    EXPECT_EQ(kill("Wolf", 1), "begun 1:5 done 2:2 ");
    // The wolves are complete with 5 of 5, the boar is still missing, so one target of two is
    // done.
    EXPECT_EQ(team.getFieldGuideCompletedCount(1, guide.Get(1)->thumbnails), 1);
    int32_t completing = 0;
    EXPECT_TRUE(team.isFieldGuideCompleted(1, 0, guide.Get(1)->thumbnails[0], completing));
    EXPECT_EQ(completing, 5);

    EXPECT_FALSE(team.isFieldGuideCompleted(2, FieldGuideType::Hunt));
    EXPECT_EQ(kill("Boar", 1), "done 1:51 ");
    // A completed entry leaves the counts in progress, so its number reads 0 again.
    EXPECT_EQ(team.getFieldGuideCompletingCount(1, 0), 0);
    int32_t total = 0, completed = 0;
    EXPECT_TRUE(team.tryGetFieldGuideCompletedCount(FieldGuideType::Hunt, 2, total, completed));
    // The special entry is not part of the total, and neither is the entry of the other week.
    EXPECT_EQ(std::pair(total, completed), std::pair(2, 2));
    EXPECT_FALSE(team.isFieldGuideCompleted(1, FieldGuideType::Hunt)) << "no special reward";

    // No entry asks for an owl, and the wolves are wanted for hunting, not for acquisition. Both
    // calls return false and have nothing to report, so null listeners will do.
    EXPECT_FALSE(team.applyFieldGuideCompletingCount(FieldGuideType::Hunt, "Owl", 1, nullptr, nullptr));
    EXPECT_FALSE(
        team.applyFieldGuideCompletingCount(FieldGuideType::Acquisition, "Wolf", 1, nullptr, nullptr));
}

} // namespace
} // namespace game
