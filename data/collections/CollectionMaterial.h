#pragma once

#include <cstdint>
#include <vector>

#include "core/containers/Maybe.h"
#include "data/framework/CachedData.h"
#include "data/items/ItemType.h"

namespace game {

class CollectionData;
class ISynchronizer;
class ItemData;
class ItemSchema;
class PetSchema;
class TeamInfo;
class VehicleSchema;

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
    const ItemData* getItemData() const;  // null when there is none
    const ItemData* getItemData2() const; // the plain item of a crafted one, or null

    // Whether items of the type serve: those named here and, unless GameParameters wants the exact type,
    // their other grades.
    bool checkItemType(ItemType itemType) const;
    std::vector<ItemType> getServingTypes() const; // all of them, each once
    // Whether a character can give this item, pet or vehicle to the collection: nothing locked, rented or in
    // use.
    bool CheckItem(const ItemSchema& item, const CollectionData& collection) const;
    static bool canGive(const ItemSchema& item); // to any collection
    bool CheckPet(const PetSchema& pet, const TeamInfo& team) const;
    bool CheckVehicle(const VehicleSchema& vehicle, const TeamInfo& team) const;

    void sync(ISynchronizer& s);

private:
    static bool DoCheckItemType(const ItemData* item, ItemType itemType);

    ItemType itemType_ = ItemType::None;
    ItemType plainType_ = ItemType::None; // None when the item is not a crafted one
    CachedData<ItemType, ItemData> itemData_, plainData_;
};

} // namespace game
