/*
 * Checks which items a battle type forbids. The first test sends CSV lines through the loader and
 * the pack and asks by battle type. The second reads new bytes into a row that has already
 * answered.
 */
#include "data/items/BannedItemTable.h"

#include <gtest/gtest.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(BannedItemTable, BansTheItemsOfALineUpToTheFirstGap) {
    loadItemTypes("Sword,1\nHerb,2\nHorn,3");
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvLoader<BannedItemTable>>("BannedItemTable");
    std::string longest = "Field";
    // These 200 items fill the line, so the Horn appended behind them must no longer be read.
    for (int i = 0; i < 200; ++i) longest += ",Sword";
    registry.write("BannedItemTable.csv",
                   "type\nArena,Sword,Herb,,Horn\n,Sword\nNone,Sword\n" + longest + ",Horn\n");
    const auto packed = loader.loadBinary(loader.saveBinary(*loader.loadFromRawFiles()));
    auto& table = dynamic_cast<BannedItemTable&>(*packed);

    constexpr ItemType sword{1}, herb{2}, horn{3};
    // The lines with an empty battle type and with None make no row, which leaves Arena and Field.
    EXPECT_EQ(table.Count(), 2);
    EXPECT_TRUE(table.IsBanned(BattleType::Arena, herb));
    EXPECT_FALSE(table.IsBanned(BattleType::Arena, horn));
    EXPECT_TRUE(table.IsBanned(BattleType::Field, sword));
    EXPECT_FALSE(table.IsBanned(BattleType::Field, horn)) << "more items than a line holds";
    EXPECT_FALSE(table.IsBanned(BattleType::GuildPvP, sword));
}

TEST(BannedItemTable, ARowThatIsReadAgainBansItsNewItems) {
    BannedItemData row, patch;
    row.itemTypes = {ItemType{1}};
    patch.itemTypes = {ItemType{2}};
    // The row must answer once before it is read again, so that anything it keeps for its answers
    // exists and would show up below if it outlived the new list.
    ASSERT_TRUE(row.IsBanned(ItemType{1}));
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(patch);
    SynchronizerMem reader(bytes);
    row.sync(reader);
    EXPECT_FALSE(row.IsBanned(ItemType{1}));
    EXPECT_TRUE(row.IsBanned(ItemType{2}));
}

} // namespace
} // namespace game
