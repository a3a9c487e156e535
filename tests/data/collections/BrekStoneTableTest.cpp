/*
 * Checks the stones' lists, their buffs by level, their random draws and the extra buffs for
 * numbers of completed stones. Tables that need grouping are loaded from CSV, while level and draw
 * tests build rows in memory. Buffs are observed by applying them to a fresh MonsterInfo and
 * reading its static buffs.
 */
#include "data/collections/BrekStoneTable.h"

#include <gmock/gmock.h>

#include "core/random/MersenneTwister.h"
#include "data/collections/BrekStoneCompletedCountTable.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;

// Reads the first buff alone, which is enough because the tests that use it give a single kind of
// ability. No buff counts as 0.
float buffOf(const MonsterInfo& hero) {
    return hero.staticBufs.empty() ? 0 : hero.staticBufs[0].amount.val;
}

TEST(BrekStoneTable, ListsStonesByTab) {
    const LogCapture log(Logger::levelError);
    TestRegistry registry;
    registry.add<Data::CsvLoader<BrekStoneTable>>("BrekStoneTable");
    // The second row is switched off and missing from the lists. The id 999 is too small and is
    // logged as an error, yet its row stays in the Normal list.
    registry.write("BrekStoneTable.csv",
                   "id\n1000001,,,,,,,,MaxHp\n1000002,TRUE\n1000003,,Boss\n1000004,,,,,,,,Strength\n999\n");
    Data::loadTable<BrekStoneTable>();
    const BrekStoneTable& table = *Data::GetTable<BrekStoneTable>();
    EXPECT_THAT(*table.get(BrekStoneTabType::Normal),
                ElementsAre(table.Get(1000001), table.Get(1000004), table.Get(999)));
    EXPECT_THAT(*table.get(BrekStoneTabType::Boss), ElementsAre(table.Get(1000003)));
    EXPECT_THAT(table.GetUsingAbilityList(),
                ElementsAre(MonsterAbilityType::MaxHp, MonsterAbilityType::Strength));
    EXPECT_THAT(log.lines(), ElementsAre("BrekStoneData's id must be greater than 1000000"));

    // A patch that takes a stone away.
    auto& patched = dynamic_cast<BrekStoneTable&>(*Data::GetTable(typeid(BrekStoneTable)));
    // The lists hold pointers to rows, so they must be rebuilt after a removal. MaxHp goes too,
    // because the removed stone was the only one listed with it.
    patched.Remove(1000001);
    patched.OnPostLoadData(false);
    EXPECT_THAT(*table.get(BrekStoneTabType::Normal), ElementsAre(table.Get(1000004), table.Get(999)));
    EXPECT_THAT(table.GetUsingAbilityList(), ElementsAre(MonsterAbilityType::Strength));
}

TEST(BrekStoneTable, GivesTheBuffOfTheLevelDuringTheEvent) {
    BrekStoneTable table;
    BrekStoneData& stone = addRow(table, 1000001);
    for (const float amount : {1.0f, 2.0f, 3.0f}) {
        stone.buffs.push_back({{MonsterAbilityType::MaxHp, Amount::Point(amount)}});
    }
    addRow(table, 1000002); // without levels
    const DateTimeOffset now = TestClock::utc(2026, 3, 10);
    const auto given = [&](int32_t id, int32_t level, const DateTimeOffset& when) {
        MonsterInfo hero;
        table.ApplyStaticBuff(hero, id, level, when);
        return buffOf(hero);
    };
    // Levels count from 0, so level 1 gives the second amount, 2. Levels outside the range are
    // drawn to the nearest end: 7 gives 3 and -1 gives 1.
    EXPECT_EQ(given(1000001, 1, now), 2);
    EXPECT_EQ(given(1000001, 7, now), 3);
    EXPECT_EQ(given(1000001, -1, now), 1);
    EXPECT_EQ(given(1000002, 0, now), 0);
    // Both ends of the event belong to it: with start and end at the same moment, the buff is
    // given at exactly that moment and not one step before or after.
    stone.eventStartTime = stone.eventEndTime = now;
    EXPECT_EQ(given(1000001, 0, now), 1);
    EXPECT_EQ(given(1000001, 0, now + 1), 0);
    EXPECT_EQ(given(1000001, 0, now + -1), 0);
}

TEST(BrekStoneData, DrawsALevelOfAtLeastSomeValue) {
    BrekStoneData stone;
    for (const float probability : {10, 20, 30, 40, 0}) stone.buffs.emplace_back().probability = probability;
    MersenneTwister random(5);
    std::array<int32_t, 5> drawn{};
    // A draw below the minimum is raised to it, not repeated. Index 1 therefore gets its own 20
    // percent and the 10 of index 0, about 3000 of 10000; drawing anew among the rest would give
    // it about 2222.
    for (int i = 0; i < 10000; ++i) ++drawn[stone.GetRandomAbilityIdx(random, 1)];
    EXPECT_EQ(drawn[0], 0);
    EXPECT_NEAR(drawn[1], 3000, 200);
    EXPECT_NEAR(drawn[2], 3000, 200);
    EXPECT_NEAR(drawn[3], 4000, 200);
    EXPECT_EQ(drawn[4], 0);
    stone.buffs.clear();
    // With no levels to draw from, the minimum itself comes back, so the result is not a valid
    // index into the empty list.
    EXPECT_EQ(stone.GetRandomAbilityIdx(random, 2), 2);
}

TEST(BrekStoneData, ReadsItsCells) {
    loadItemTypes("Ring,1");
    // The ability is written once, followed by five pairs of probability and amount, and each of
    // the five buffs gets that ability.
    const auto row = csvRead<BrekStoneData>(
        "1000001,FALSE,Boss,Ring,100,2026-03-10 00:00:00,2026-03-11 "
        "23:59:59,5d,MaxHp,10,1,20,2,30,3,40,4,0,5%");
    ASSERT_EQ(row->buffs.size(), 5);
    EXPECT_EQ(row->buffs[4].abilityType, MonsterAbilityType::MaxHp);
}

TEST(BrekStoneCompletedCountTable, GivesTheBuffsOfAllMilestonesReached) {
    TestRegistry registry;
    registry.add<Data::CsvLoader<BrekStoneCompletedCountTable>>("BrekStoneCompletedCountTable");
    // The third cell is the level and the fourth the number of stones needed. Level 1 is listed by
    // that number, 1, 3, 5, and not by id.
    registry.write("BrekStoneCompletedCountTable.csv",
                   "id\n1,,1,5,MaxHp,100\n2,,1,1,MaxHp,1\n3,,1,3,MaxHp,10\n4,TRUE,0,1,Retired,1000\n"
                   "5,,0,6,MaxHp,10000\n6,,3,0,MaxHp,100000\n");
    Data::loadTable<BrekStoneCompletedCountTable>();
    const auto& table = *Data::GetTable<BrekStoneCompletedCountTable>();
    EXPECT_EQ(table.AbilityLevelCount(), 3);
    EXPECT_THAT(*table.GetDatasByAbilityLevel(1), ElementsAre(table.Get(2), table.Get(3), table.Get(1)));
    EXPECT_EQ(table.GetDatasByAbilityLevel(2), nullptr);
    MonsterInfo hero;
    // Stones of a higher level count for the lower ones too. Level 0 has 3+2+1 = 6 and earns
    // 10000; level 1 has 2+1 = 3 and earns 1 and 10 but not the 100 that needs 5. The retired row
    // gives nothing, nor does level 3, which lies beyond the array.
    table.ApplyStaticBuff(hero, std::array{3, 2, 1});
    EXPECT_EQ(buffOf(hero), 10011);
    EXPECT_EQ(roundTrip(*table.Get(5))->buff, table.Get(5)->buff);
}

} // namespace
} // namespace game
