#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "data/items/ItemType.h"

namespace game {

class CollectionData;
class ISynchronizer;
class ItemData;
class ItemSchema;

// What a collection takes of one kind: items, pets or vehicles.
class CollectionMaterial {
public:
    // An item type by name, or the id of a pet or vehicle. What a crafted item, "Ring_craft", gives to the
    // collection the plain one, "Ring", gives too.
    Text matId;
    int32_t count = 0;
    int32_t imprintCost = 0; // gold for each

    // The table calls it for collections of items. Logs an error when there is no such item type.
    void ConvertItemType();
    ItemType getItemType() const { return itemType_; }

    // Whether items of the type serve: those named here and, unless GameParameters wants the exact type,
    // their other grades.
    bool checkItemType(ItemType itemType) const;
    // Whether a character can give this item to the collection.
    bool CheckItem(const ItemSchema& item, const CollectionData& collection) const;

    void sync(ISynchronizer& s);

private:
    static bool DoCheckItemType(ItemType wanted, ItemType itemType);

    ItemType itemType_ = ItemType::None;
    ItemType plainType_ = ItemType::None; // None when the item is not a crafted one
};

} // namespace game
