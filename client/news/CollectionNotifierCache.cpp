#include "client/news/CollectionNotifierCache.h"

#include <unordered_set>

#include "client/news/NotifierManager.h"
#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/TeamInfo.h"

namespace game {

namespace {

std::unordered_set<const CollectionMaterial*> cachedMaterials;

// The check tells whether the thing serves as a material of a collection.
template <class Check>
void added(CollectionSourceType sourceType, const TeamInfo& teamInfo, const Check& serves) {
    const auto* table = Data::CollectionTable();
    if (!table) return;
    bool isNews = false;
    for (const CollectionData* collection : table->getListBySourceType(sourceType)) {
        if (collection->IsContentLocked() || teamInfo.isCollectionCompleted(collection->id)) continue;
        for (const CollectionMaterial& material : collection->materials) {
            if (!cachedMaterials.contains(&material) && serves(material, *collection)) {
                cachedMaterials.insert(&material);
                isNews = true;
            }
        }
    }
    if (isNews) NotifierManager::Notify(NotifyType::Collection);
}

} // namespace

void CollectionNotifierCache::OnInit(const TeamInfo& teamInfo) {
    teamInfo.inventory.foreachAllItems([&](const auto& item) { OnAdded(*item, teamInfo); });
    teamInfo.inventory.foreachAllMaterials([&](const auto& material) { OnAdded(*material, teamInfo); });
    for (const auto& pet : teamInfo.petList) OnAdded(*pet, teamInfo);
    for (const auto& vehicle : teamInfo.vehicleList) OnAdded(*vehicle, teamInfo);
}

void CollectionNotifierCache::OnAdded(const ItemSchema& item, const TeamInfo& teamInfo) {
    added(CollectionSourceType::Item, teamInfo,
          [&](const auto& material, const auto& collection) { return material.CheckItem(item, collection); });
}

void CollectionNotifierCache::OnAdded(const MaterialSchema& stack, const TeamInfo& teamInfo) {
    added(CollectionSourceType::Item, teamInfo,
          [&](const auto& material, const auto&) { return material.checkItemType(ItemType{stack.subId}); });
}

void CollectionNotifierCache::OnAdded(const PetSchema& pet, const TeamInfo& teamInfo) {
    added(CollectionSourceType::Pet, teamInfo,
          [&](const auto& material, const auto&) { return material.CheckPet(pet, teamInfo); });
}

void CollectionNotifierCache::OnAdded(const VehicleSchema& vehicle, const TeamInfo& teamInfo) {
    added(CollectionSourceType::Vehicle, teamInfo,
          [&](const auto& material, const auto&) { return material.CheckVehicle(vehicle, teamInfo); });
}

bool CollectionNotifierCache::IsCached(const CollectionMaterial& material) {
    return cachedMaterials.contains(&material);
}

void CollectionNotifierCache::Remove(const CollectionMaterial& material) {
    cachedMaterials.erase(&material);
}

} // namespace game
