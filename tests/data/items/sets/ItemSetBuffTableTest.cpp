/*
 * Checks how the id of a set buff row is made from its type and level, and how FindSetBuff chooses
 * the row for a character's equipment by the weakest piece.
 */
#include "data/items/sets/ItemSetBuffTable.h"

#include <gtest/gtest.h>

#include "data/characters/ChrTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/SampleData.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

TEST(ItemSetBuffTable, ALevelMayBeTheNameOfAGrade) {
    CSVLine line("Grade,rs,MaxHp,5%\n");
    ItemSetBuffData row;
    // The id is the type times 100 plus the key: Grade with rs, which is level 5, gives 205, and
    // 412 splits into type 4 and key 12.
    EXPECT_TRUE(row.Set(line.reader));
    EXPECT_EQ(row.GetId(), 205);
    EXPECT_EQ(csvOf(row), "Grade,5,MaxHp,5%");
    ItemSetBuffData copy;
    copy.SetId(412);
    EXPECT_EQ(copy.type, ItemSetBuffData::Type::CashAcc);
    EXPECT_EQ(copy.key, 12);
}

TEST(ItemSetBuffTable, CountsTheWeakestPiece) {
    const SampleData data;
    // One item for each slot that counts.
    std::vector<std::shared_ptr<ItemSchema>> equips;
    for (const ItemData* row : Data::ItemTable()->GetAll()) {
        const bool worn = row->slot >= ItemSlotType::Equip_Boots && row->slot <= ItemSlotType::Acc_Belt;
        const bool taken = std::ranges::any_of(
            equips, [row](const auto& other) { return other->data()->slot == row->slot; });
        if (!worn || taken) continue;
        equips.push_back(std::make_shared<ItemSchema>());
        equips.back()->type = static_cast<int32_t>(row->id);
        // size() already counts the new piece, so the nine strengths run from 4 to 12.
        equips.back()->strengthen = static_cast<uint8_t>(3 + equips.size());
    }
    const ItemSetBuffTable& table = *Data::ItemSetBuffTable();
    const ChrData& crusader = *Data::GetChrData(RaceType("Crusader"));
    ASSERT_EQ(equips.size(), 9u);
    EXPECT_EQ(table.FindSetBuff(crusader, equips).strengthen, 4);
    // This piece cannot be the shield, as its 3 is still expected for the wizard after the shield
    // is gone.
    equips[5]->strengthen = 3;
    const auto found = table.FindSetBuff(crusader, equips);
    EXPECT_EQ(found.strengthenBuff, table.Get(103));
    EXPECT_EQ(found.cashaccstr, 0);
    EXPECT_EQ(found.cashaccstrBuff, nullptr);

    std::erase_if(equips, [](const auto& item) { return item->data()->slot == ItemSlotType::Equip_Shield; });
    // Without a shield the crusader's set is incomplete and counts as 0, whereas the wizard's is
    // complete without one.
    EXPECT_EQ(table.FindSetBuff(crusader, equips).strengthen, 0);
    EXPECT_EQ(table.FindSetBuff(*Data::GetChrData(RaceType("DarkWizard")), equips).strengthen, 3);
}

} // namespace
} // namespace game
