/*
 * Decides which items, pets and vehicles a team can give as a material of a collection.
 * ConvertItemType() turns matId into the item types that the item methods use, so it must run
 * first and again when matId changes; pets and vehicles are compared with matId itself. A crafted
 * item has a second type, the plain item, and either is accepted. Depending on a game parameter,
 * subgrades of both are accepted too.
 */
#include "data/collections/CollectionMaterial.h"

#include "core/containers/ContainerExtention.h"
#include "core/log/Logger.h"
#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/parameters/GameParameters.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/TeamInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// Whether the pet or vehicle can be given away.
bool isFree(const IRebuyable& companion, uint64_t selectedId) {
    return companion.Id != selectedId && !companion.GetFlag(PetVehicleFlag::Locked) &&
           !IPeriodItemUtil::hasPeriod(companion);
}

} // namespace

void CollectionMaterial::ConvertItemType() {
    constexpr std::string_view crafted = "_craft";
    itemType_ = plainType_ = ItemType::None;
    itemData_ = plainData_ = {};
    if (!EnumUtil<ItemType>::TryParse(matId, true, itemType_)) {
        // An unknown name is only logged, and the suffix is still tested, so the plain type may be
        // found even then.
        Logger::Error(*matId + " is Not Exist ItemType!!!! CollectionTable Error!");
    }
    if (!matId->ends_with(crafted)) return;
    // Cuts the 6 characters of the suffix: "sword_craft" has 11, which leaves the 5 of "sword". If
    // no such type exists, nothing is logged.
    const std::string_view plain = std::string_view(*matId).substr(0, matId.size() - crafted.size());
    EnumUtil<ItemType>::TryParse(plain, true, plainType_);
}

const ItemData* CollectionMaterial::getItemData() const {
    return itemType_ == ItemType::None ? nullptr : itemData_.Get(itemType_, Data::ItemTable());
}

const ItemData* CollectionMaterial::getItemData2() const {
    return plainType_ == ItemType::None ? nullptr : plainData_.Get(plainType_, Data::ItemTable());
}

bool CollectionMaterial::checkItemType(ItemType itemType) const {
    return DoCheckItemType(getItemData(), itemType) || DoCheckItemType(getItemData2(), itemType);
}

std::vector<ItemType> CollectionMaterial::getServingTypes() const {
    std::vector<ItemType> types;
    for (const ItemData* const item : {getItemData(), getItemData2()}) {
        if (!item) continue;
        // AddUnique keeps a type from being listed twice when both items lead to it.
        ContainerExtention::AddUnique(types, item->id);
        // Must follow the same parameter as DoCheckItemType(), or the list would name types that
        // the check refuses.
        if (Data::LoadedTable<GameParameters>().collectionCheckExactItemType) continue;
        for (const ItemData* const grade : item->subGrades) ContainerExtention::AddUnique(types, grade->id);
    }
    return types;
}

bool CollectionMaterial::DoCheckItemType(const ItemData* item, ItemType itemType) {
    // Null is accepted as "no match", so checkItemType() can pass on both lookups untested.
    if (!item) return false;
    if (item->id == itemType) return true;
    return !Data::LoadedTable<GameParameters>().collectionCheckExactItemType && item->IsSubgrade(itemType);
}

bool CollectionMaterial::CheckItem(const ItemSchema& item, const CollectionData& collection) const {
    // The order matters: canGive() turns away items without data before isGoodEnough() gets to see
    // them.
    return checkItemType(ItemType{item.type}) && canGive(item) && collection.isGoodEnough(item);
}

bool CollectionMaterial::canGive(const ItemSchema& item) {
    // data() is tested first, so that the other questions are put only to an item whose data was
    // found.
    return item.data() && !item.noImprint() && !item.equiped() && !item.GetFlag(ItemFlag::Locked, false) &&
           !IPeriodItemUtil::hasPeriod(item);
}

bool CollectionMaterial::CheckPet(const PetSchema& pet, const TeamInfo& team) const {
    return pet.type == matId && isFree(pet, team.team.selectedPetId);
}

bool CollectionMaterial::CheckVehicle(const VehicleSchema& vehicle, const TeamInfo& team) const {
    return vehicle.type == matId && isFree(vehicle, team.team.selectedVehicleId);
}

// The types derived from matId are not passed on, so the receiving side needs ConvertItemType()
// before it checks items.
void CollectionMaterial::sync(ISynchronizer& s) {
    s.sync("matId", matId);
    s.sync("count", count);
    s.sync("imprintCost", imprintCost);
}

} // namespace game
