#pragma once

#include "data/framework/DataTable.h"
#include "data/items/ItemData.h"

namespace game {

class ItemSchemaBase;

// All item types of the game.
class ItemTable : public DataTable<ItemData, ItemType> {
public:
    // Gives every item the list of its grade variants.
    void OnPostLoadData(bool loadFromTable) override;
    // Also looks at what boxes hold, so the rewards must be loaded.
    bool CheckTableError() const override;

    bool isEquip(ItemType type) const;
    static bool CanSell(const ItemSchemaBase& item);

    // Whether they are the same item but for their grade and the shop that sells them.
    static bool IsSameOrigin(const ItemData& src, const ItemData& dest);
};

} // namespace game
