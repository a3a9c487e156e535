/*
 * Checks the starting items that monsters get by race: a list of equipment read from CSV, and a
 * list of costumes to choose from. The equipment goes through the binary form first, while the
 * costume table is filled by hand and needs no loader.
 */
#include <gmock/gmock.h>

#include "data/characters/presets/MonsterInitialCostumeTable.h"
#include "data/characters/presets/MonsterInitialEquipTable.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::Pointee;

// These numbers must agree with the names given to loadItemTypes below, since the CSV names its
// items and the checks compare types.
constexpr ItemType sword{1}, shield{2}, hat{3};
const RaceType saint("Saint"), knight("Knight");

TEST(MonsterInitialEquipTable, ItemsReachToTheFirstEmptyCell) {
    loadItemTypes("Sword,1\nShield,2\nHat,3");
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvLoader<MonsterInitialEquipTable>>("MonsterInitialEquipTable");
    // Knight's list ends at the gap, so the Hat behind it is lost. The row without a race is
    // dropped, which leaves a count of 2.
    registry.write("MonsterInitialEquipTable.csv",
                   "race,items\nSaint,Sword,Shield\nKnight,Sword,,Hat\n,Hat\n");
    const auto source = loader.loadFromRawFiles();
    const auto packed = loader.loadBinary(loader.saveBinary(*source));
    const auto& table = dynamic_cast<const MonsterInitialEquipTable&>(*packed);
    EXPECT_THAT(table.getItems(saint), Pointee(ElementsAre(sword, shield)));
    EXPECT_THAT(table.getItems(knight), Pointee(ElementsAre(sword)));
    EXPECT_EQ(table.getItems(RaceType("Wolf")), nullptr);
    EXPECT_EQ(table.Count(), 2);
}

TEST(MonsterInitialCostumeTable, WhoHasAChoiceMustChooseFromIt) {
    MonsterInitialCostumeTable table;
    auto costumes = std::make_unique<MonsterInitialCostumeData>();
    costumes->raceType = saint;
    costumes->list = {sword, hat};
    table.Add(std::move(costumes));
    // The order of the choice does not matter, but one item from outside the list is enough to
    // refuse it, and so is choosing nothing.
    EXPECT_TRUE(table.Check(saint, {hat, sword}));
    EXPECT_FALSE(table.Check(saint, {hat, shield}));
    EXPECT_FALSE(table.Check(saint, {}));
    // A race without a row has nothing to choose from, so any choice passes, even an empty one.
    EXPECT_TRUE(table.Check(knight, {}));
    EXPECT_TRUE(table.Check(knight, {shield}));
}

} // namespace
} // namespace game
