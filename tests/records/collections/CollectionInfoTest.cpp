/*
 * Checks the store of collected things, in which collections, stones and crests share one map and
 * are told apart by ranges of ids. Adding and removing entries also updates what is derived from
 * them: end times, numbers of stones by level, and complete lines of crests. Buffs and achievement
 * counts are then read from these together with the data tables. A copy that was sent and read
 * back must give the same answers.
 */
#include "records/collections/CollectionInfo.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "data/collections/BrekStoneCompletedCountTable.h"
#include "data/collections/BrekStoneTable.h"
#include "data/collections/CollectionTable.h"
#include "data/collections/CrestBuffTable.h"
#include "data/collections/CrestTable.h"
#include "data/quests/AchievementTaskType.h"
#include "records/collections/CollectingSchema.h"
#include "records/collections/CollectionSchema.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/FieldValues.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::StartsWith;

// A stone's id is this number plus its own, and a crest's id is firstCrest plus its slot on the
// board. Smaller ids such as 10 are collections.
constexpr int32_t firstStone = 1'000'000;
constexpr int32_t firstCrest = 5'000'000;

// The meaning of value depends on the id: the ability index of a collection, the level of a stone,
// or the crest placed in a slot.
std::shared_ptr<CollectionSchema> collected(int32_t id, int32_t value, uint32_t endTime = 0) {
    auto row = std::make_shared<CollectionSchema>(7, id);
    row->abilityIdx = value;
    row->endTime = endTime;
    return row;
}

TEST(CollectionInfo, GathersWhatTheCharacterAndItsAccountHave) {
    auto collecting = std::make_shared<CollectingSchema>(7, 12);
    collecting->counts = {1, 2, 3, 4, 5, 6};
    const CollectionInfo::Schemas own = {collected(10, 2, 99), collected(firstStone + 1, 3)};
    const CollectionInfo info(own, {collected(firstStone + 2, 1), collected(firstStone + 3, 3)},
                              {collecting});

    const std::shared_ptr<const CollectionInfo> sent = roundTrip(info);
    for (const CollectionInfo* some : {&info, sent.get()}) {
        int32_t value = -1;
        EXPECT_TRUE(some->GetAbilityIdx(10, value));
        EXPECT_EQ(value, 2);
        // Only entry 10 has an end time. Rows with 0 get no entry in this map.
        EXPECT_EQ(some->collectedEndTimes, (Dictionary<int32_t, uint32_t>{{10, 99}}));
        EXPECT_EQ(some->GetCollectingCount(12, 5), 6);
        EXPECT_EQ(some->GetCollectionCount(), 1);
        // The index is the level: one stone has level 1 and two have level 3.
        // GetBrekStoneCompletedCount adds up the given level and those above it, so level 1 gives
        // 1 + 0 + 2 = 3 and level 2 gives 0 + 2 = 2.
        EXPECT_THAT(some->brekStoneCompletedCounts(), ElementsAre(0, 1, 0, 2));
        EXPECT_EQ(some->GetBrekStoneCompletedCount(1), 3);
        EXPECT_EQ(some->GetBrekStoneCompletedCount(2), 2);
        EXPECT_EQ(some->GetBrekStoneCompletedCount(4), 0);
    }
    // The character and its account must not both have the same id; building from such rows throws
    // instead of choosing one.
    EXPECT_THROW(CollectionInfo(own, own, {}), ArgumentException);
}

TEST(CollectionInfo, SendsItsNumbersBeforeItsEntries) {
    CollectionInfo info;
    info.AddCollected(10, 2, 99);
    info.SetCollectionImprinteds(12, {4});
    info.SetCollectionImprinteds(13, {5});
    FieldValues sent(false);
    info.sync(sent);
    // The order is part of the format: both sizes come first, then the collected entries, the
    // progress of 12 and 13 (0C and 0D), and last the end time 99 (63) of entry 10.
    EXPECT_THAT(sent.values,
                ElementsAre("collectingCount=02 02", "endTimesCount=02 01", StartsWith("collected="),
                            "k=02 0C", StartsWith("v="), "k=02 0D", StartsWith("v="), "k=02 0A", "v=02 63"));
}

TEST(CollectionInfo, CompletingAnEntryEndsItsProgress) {
    CollectionInfo info;
    info.SetCollectionImprinteds(10, {4, 5});
    EXPECT_EQ(info.GetCollectingCount(10, 1), 5);
    EXPECT_EQ(info.GetCollectingCount(10, 2), 0);

    info.AddCollected(10, 0, 99);
    EXPECT_FALSE(info.GetCollectionImprinteds(10));
    EXPECT_EQ(info.GetCollectionCount(), 1);
    info.AddCollected(10, 1, 0);
    // Adding the entry again with end time 0 leaves the earlier end time as it was. Only
    // RemoveCollected takes it away.
    EXPECT_EQ(info.collectedEndTimes[10], 99);

    info.RemoveCollected(10);
    EXPECT_FALSE(info.IsCollected(10));
    EXPECT_TRUE(info.collectedEndTimes.empty());
    EXPECT_EQ(info.GetCollectionCount(), 0);
}

TEST(CollectionInfo, KeepsALevelWithoutStonesInItsCounts) {
    CollectionInfo info;
    info.AddCollected(firstStone, 2, 0);
    info.RemoveCollected(firstStone);
    // The list grew to three places for level 2. Removing the stone lowers its number to 0 but
    // does not shorten the list.
    EXPECT_THAT(info.brekStoneCompletedCounts(), ElementsAre(0, 0, 0));
}

TEST(CollectionInfo, RefusesToCountStonesOfImpossibleLevels) {
    const LogCapture log;
    CollectionInfo info;
    // The level is an index into the counts, so a huge or negative one is logged and left out
    // instead of growing the list or reaching before its start.
    info.AddCollected(firstStone + 1, 30001, 0);
    info.AddCollected(firstStone + 1, -1, 0);
    EXPECT_THAT(info.brekStoneCompletedCounts(), ElementsAre());
    EXPECT_EQ(log.lines().size(), 2);
}

TEST(CollectionInfo, CountsCollectionsForAchievements) {
    using enum AchievementTaskType;
    TestRegistry registry;
    auto& collections = registry.addTable<CollectionTable>();
    CollectionInfo info;
    for (const CollectionType type : EnumUtil<CollectionType>::GetValues()) {
        // One collected entry for each type, with ids from 10 on, so that a type counted under the
        // wrong task would change one of the numbers below.
        const int32_t id = 10 + static_cast<int32_t>(type);
        addRow(collections, id).type = type;
        info.AddCollected(id, 0, 0);
    }
    info.AddCollected(99, 0, 0); // is in no table
    EXPECT_EQ(info.getCollectedCount(CollectionCostumeObtain), 1);
    EXPECT_EQ(info.getCollectedCount(CollectionPetObtain), 1);
    EXPECT_EQ(info.getCollectedCount(CollectionVehicleObtain), 1);
    // The three kinds add up to 3. Entry 99 has no row to tell its type, so it does not count even
    // here.
    EXPECT_EQ(info.getCollectedCount(CollectionAnyObtain), 3);
    EXPECT_EQ(info.getCollectedCount(CostumeGlassGet), 0);
}

class CrestBoard : public testing::Test {
protected:
    // Crest n has colour n % 10.
    CrestBoard() {
        // Crests 1, 11 and 21 share colour 1, which lets a test build a line from different
        // crests.
        for (const int32_t id : {1, 2, 3, 4, 5, 11, 21}) addRow(crests, id).color = id % 10;
    }
    void place(std::initializer_list<int32_t> slots, int32_t crest) {
        for (const int32_t slot : slots) info.SetCrestBuff(slot, crest);
    }
    std::vector<int32_t> slotsOnLines() const {
        std::vector<int32_t> slots;
        const std::vector<bool> status = info.GetAllBingoStatus(&crests);
        for (int32_t slot = 0; slot < std::ssize(status); ++slot) {
            if (status[slot]) slots.push_back(slot);
        }
        return slots;
    }

    // Must stay declared before crests, whose initializer adds a table to it.
    TestRegistry registry;
    CrestBuffTable& crests = registry.addTable<CrestBuffTable>();
    CollectionInfo info;
};

TEST_F(CrestBoard, ALineIsCompleteWithFiveCrestsOfOneColour) {
    // The board has 5 by 5 slots, numbered row by row: slot = row * 5 + column. A column therefore
    // goes in steps of 5, the diagonal from slot 0 in steps of 6, and the one from slot 4 in steps
    // of 4.
    const struct {
        CrestBingoType kind;
        int32_t line;
        std::vector<int32_t> slots;
    } lines[] = {
        {CrestBingoType::Vertical, 3, {3, 8, 13, 18, 23}},
        {CrestBingoType::Horizontal, 3, {15, 16, 17, 18, 19}},
        {CrestBingoType::Diagonal, 0, {0, 6, 12, 18, 24}},
        {CrestBingoType::Diagonal, 1, {4, 8, 12, 16, 20}},
    };
    for (const auto& line : lines) {
        info = CollectionInfo();
        for (const int32_t slot : line.slots) {
            // Checked before each crest is placed, so a line counted with fewer than five crests
            // would show up here.
            EXPECT_EQ(info.crestBingoCounts(), (std::array{0, 0, 0}));
            EXPECT_EQ(info.SetCrestBuff(slot, slot % 2 ? 11 : 21), firstCrest + slot);
        }
        EXPECT_EQ(info.GetCrestCount(), 5);
        EXPECT_TRUE(info.crestBingoLines()[static_cast<int32_t>(line.kind)][line.line]);
        EXPECT_EQ(info.GetCrestBingoCount(line.kind, &crests), 1);
        // As a kind to count, None stands for the sum over the three kinds. As a line to check it
        // is no line at all.
        EXPECT_EQ(info.GetCrestBingoCount(CrestBingoType::None, &crests), 1);
        EXPECT_EQ(slotsOnLines(), line.slots);

        // Each of these replaces the crest in the last slot of the line, which is enough to break
        // it.
        for (const int32_t other : {2, 0, 99}) { // another colour, no crest, an unknown one
            info.SetCrestBuff(line.slots.back(), other);
            EXPECT_FALSE(info.CheckCrestBingoLine(line.kind, line.line, &crests)) << other;
        }
    }
}

TEST_F(CrestBoard, CountsAllLinesOfAFullBoard) {
    for (int32_t slot = 0; slot < CollectionInfo::MaxCrestSlotIdx; ++slot)
        info.SetCrestBuff(slot, 1 + slot / 5);
    // The numbers are of columns, rows and diagonals. Each row has its own colour here, so the
    // five rows are complete while columns and diagonals mix colours. With a single colour there
    // are 5 + 5 + 2 = 12 lines.
    EXPECT_EQ(info.crestBingoCounts(), (std::array{0, 5, 0}));
    for (int32_t slot = 0; slot < CollectionInfo::MaxCrestSlotIdx; ++slot) info.SetCrestBuff(slot, 1);
    EXPECT_EQ(info.crestBingoCounts(), (std::array{5, 5, 2}));
    EXPECT_EQ(info.GetCrestBingoCount(CrestBingoType::None, &crests), 12);
    EXPECT_EQ(info.GetCrestBingoCount(CrestBingoType::Max, &crests), 0);
    EXPECT_FALSE(info.CheckCrestBingoLine(CrestBingoType::None, 0, &crests));
}

TEST_F(CrestBoard, HasNoOtherSlots) {
    int32_t crest = 9;
    for (const int32_t slot : {-1, 25}) {
        EXPECT_EQ(info.SetCrestBuff(slot, 1), 0);
        EXPECT_FALSE(info.GetCrestBuff(slot, crest));
        // The output is set to 0 even when the slot does not exist, so the 9 from before does not
        // survive.
        EXPECT_EQ(crest, 0);
    }
    EXPECT_TRUE(info.collected.empty());
    EXPECT_EQ(slotsOnLines(), std::vector<int32_t>());
}

TEST_F(CrestBoard, WhatIsCollectedGivesBuffs) {
    // All buffs raise the same ability, so they merge into one entry. Each source has a decimal
    // place of its own, and the sum shows which of them took part.
    const auto buff = [](float amount) {
        return SkillBuffUnit{.abilityType = MonsterAbilityType::Strength, .amount = Amount::Point(amount)};
    };
    addRow(registry.addTable<CollectionTable>(), 10).buffs = {buff(1)};
    addRow(registry.addTable<BrekStoneTable>(), firstStone + 1).buffs = {{buff(10)}, {buff(20)}};
    auto& milestones = registry.addTable<BrekStoneCompletedCountTable>();
    auto& milestone = addRow(milestones, 1);
    milestone.abilityLevel = 1;
    milestone.reqCount = 1;
    milestone.buff = buff(300);
    milestones.OnPostLoadData(true);
    auto& crest = addRow(crests, 31);
    crest.color = 1;
    crest.buff = buff(1000);
    registry.addTable<CrestTable>().bingoBuff_Amount = {buff(50000), buff(50000)};

    const uint32_t longAgo = 1; // it counts until somebody removes it
    CollectionInfo::Schemas rows = {collected(10, 0, longAgo), collected(firstStone + 1, 1)};
    for (int32_t slot = 0; slot < 5; ++slot) rows.push_back(collected(firstCrest + slot, 31));

    MonsterInfo hero;
    CollectionInfo(rows, {}, {}).ApplyStaticBuffs(hero);
    ASSERT_EQ(hero.staticBufs.size(), 1);
    // 1 for the collection, 20 for the stone (level 1 picks the second list), 300 for having one
    // stone of level 1, 5 * 1000 for the crests and 50000 for the one complete line.
    EXPECT_EQ(hero.staticBufs[0].amount.val, 55321);

    MonsterInfo other;
    CollectionInfo::ApplyStaticBuffs(other, rows);
    // The static form works from the rows alone: 1 + 20 + 5000.
    EXPECT_EQ(other.staticBufs[0].amount.val, 5021) << "nothing for numbers of stones and lines of crests";
}

} // namespace
} // namespace game
