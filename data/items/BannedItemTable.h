/*
 * Keeps one list of banned items for a battle type, with the battle type as the key of the row, so
 * a lookup needs both the battle and the item.
 */
#pragma once

#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/field/BattleType.h"
#include "data/framework/DataTable.h"
#include "data/items/ItemType.h"

namespace game {

// The items that nobody can use in one type of battle.
class BannedItemData : public CSVTableData, public IData<BattleType> {
public:
    BattleType type = BattleType::None;
    // In the order of the cells. It is searched from front to back.
    std::vector<ItemType> itemTypes;

    bool IsBanned(ItemType itemType) const;

    BattleType GetId() const override { return type; }
    void SetId(BattleType value) override { type = value; }
    bool Set(CSVLineReader& reader) override;
    void sync(ISynchronizer& s) override;
};

class BannedItemTable : public DataTable<BannedItemData, BattleType> {
public:
    bool IsBanned(BattleType battleType, ItemType itemType) const;
};

} // namespace game
