/*
 * Checks crest prices, the buffs for completed lines and the weighted drawing of crests. A
 * CrestTable made without loading already has usable values, which several tests rely on, and a
 * JSON file replaces just the parts it names. The drawing tests fill a CrestBuffTable by hand and
 * must call OnPostLoadData before they draw.
 */
#include "data/collections/CrestTable.h"

#include <gmock/gmock.h>

#include "core/random/MersenneTwister.h"
#include "data/collections/CrestBuffTable.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "data/loading/JsonLoader.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/Draws.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"
#include "tests/support/data/FieldValues.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(CrestTable, FindsTheStepOfAPrice) {
    CrestTable table;
    using Price = CrestTable::Price;
    // Here a number is rounded up to the next step, so 5 crests cost what 10 do, and beyond the
    // last step the last price holds.
    const std::pair<int32_t, Price> one[] = {{1, {1, 100, 1}}, {5, {10, 200, 2}}, {26, {25, 300, 3}}};
    for (const auto& [crests, price] : one) EXPECT_EQ(*table.GetPrice(crests), price) << crests;
    // Here a number is rounded down, so 2 locked crests cost what 1 does. A negative number
    // matches no step and gets the last price, the highest shown.
    const std::pair<int32_t, Price> all[] = {
        {0, {0, 1000, 10}}, {2, {1, 2000, 15}}, {12, {10, 10000, 85}}, {-1, {10, 10000, 85}}};
    for (const auto& [locked, price] : all) EXPECT_EQ(*table.GetPriceIfImprint(locked), price) << locked;

    table.pricesOne.clear();
    table.priceIfImprint.clear();
    EXPECT_EQ(table.GetPrice(1), nullptr);
    EXPECT_EQ(table.GetPriceIfImprint(1), nullptr);
}

TEST(CrestTable, GivesABuffForEachLine) {
    const CrestTable table;
    const auto given = [&](std::array<int32_t, 3> lines, CrestBingoType kind) {
        MonsterInfo hero;
        table.ApplyStaticBuff(hero, lines, kind);
        return hero.staticBufs.empty() ? 0 : hero.staticBufs[0].amount.val;
    };
    // None adds up the buffs of the three kinds of line, while Diagonal takes its own share, 0.3
    // of the 0.6.
    EXPECT_FLOAT_EQ(given({1, 0, 2}, CrestBingoType::None), 0.6f);
    EXPECT_FLOAT_EQ(given({1, 0, 2}, CrestBingoType::Diagonal), 0.3f);
    EXPECT_FLOAT_EQ(given({5, 5, 2}, CrestBingoType::None), 5.7f);
    EXPECT_FLOAT_EQ(given({}, CrestBingoType::None), 0);

    const std::vector<CrestTable::BingoUnit> units = table.GetCrestBingoBuffList();
    ASSERT_EQ(units.size(), 10);
    EXPECT_EQ(units[9].line, 9);
    EXPECT_EQ(units[9].buff, table.GetCrestBingoBuffList(CrestBingoType::Vertical)[9]);
}

TEST(CrestTable, ComesFromJsonAndTravelsWhole) {
    TestRegistry registry;
    registry.add<Data::JsonLoader<CrestTable>>("CrestTable");
    // The list in the file replaces the built-in prices instead of adding to them, and the number
    // missing from its entry becomes 0. The list it doesn't mention keeps its six steps.
    registry.write("CrestTable.txt", R"({"pricesOne":[{"crestCount":4,"gold":5}],"maxLockedSlot":12})");
    Data::loadTable<CrestTable>();
    const CrestTable& table = *Data::GetTable<CrestTable>();
    EXPECT_THAT(table.pricesOne, ElementsAre(CrestTable::Price{4, 5, 0}));
    EXPECT_EQ(table.priceIfImprint.size(), 6);
    const auto sent = roundTrip(table);
    EXPECT_EQ(sent->pricesOne, table.pricesOne);
    EXPECT_EQ(sent->bingoBuff_Amount, table.bingoBuff_Amount);
    EXPECT_EQ(sent->maxLockedSlot, 12);
}

class Crests : public testing::Test {
protected:
    void add(int32_t id, int32_t color, float probability) {
        CrestBuffData& crest = addRow(table, id);
        crest.color = color;
        crest.probability = probability;
    }

    CrestBuffTable table;
    MersenneTwister random{5};
};

TEST_F(Crests, AreDrawnByTheirProbability) {
    // An empty table gives 0, which is no crest's id, so callers can tell that nothing was drawn.
    EXPECT_EQ(table.GetRandomBuff(random), 0);
    add(1, 1, 1);
    add(2, 2, 0);
    add(3, 3, 3);
    add(4, 1, 4);
    add(5, 1, 0);
    table.OnPostLoadData(true);
    // The table must be ready to draw after a repeated call too, as happens when a patch arrives.
    table.OnPostLoadData(false); // after a patch
    std::array<int32_t, 6> drawn{};
    // The probabilities are weights and need not add up to 1. They are 1, 3 and 4 of 8 here, so
    // 8000 draws give about 1000, 3000 and 4000, and the crests with 0 must not appear at all.
    for (int i = 0; i < 8000; ++i) ++drawn[table.GetRandomBuff(random)];
    EXPECT_THAT(drawn, ElementsAre(0, testing::AllOf(testing::Gt(800), testing::Lt(1200)), 0,
                                   testing::AllOf(testing::Gt(2700), testing::Lt(3300)),
                                   testing::AllOf(testing::Gt(3700), testing::Lt(4300)), 0));
    random.Initialize(topDrawSeed);
    EXPECT_EQ(table.GetRandomBuff(random), 3) << "a player pays for every draw";
}

TEST(CrestBuffData, ReadsItsCells) {
    csvRead<CrestBuffData>("1,crests/red.png,2,0.5,MaxHp,5%");
    // A line without an id is a remark in the sheet; Set returns false for it, so it can be
    // skipped.
    CSVLine note(",a note,of somebody");
    EXPECT_FALSE(CrestBuffData().Set(note.reader));
}

} // namespace
} // namespace game
