#include "client/news/CollectionNotifierCache.h"

#include <algorithm>
#include <map>
#include <tuple>
#include <unordered_set>
#include <vector>

#include "client/news/NotifierManager.h"
#include "core/time/TimeUtil.h"
#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/TeamInfo.h"
#include "state/collections/CollectionStock.h"

namespace game {

namespace {

// The collection's id, and the place of the material in it.
struct Place {
    int32_t id, index;
    bool operator==(const Place&) const = default;
};
struct PlaceHash {
    std::size_t operator()(const Place& place) const {
        return static_cast<std::size_t>(place.id) * 64 + static_cast<std::size_t>(place.index);
    }
};
using Places = std::unordered_set<Place, PlaceHash>;
std::map<CollectionType, Places> cachedMaterials; // by the kinds under which collections are listed

// What was in the bag and free to be given when it was last looked through: type and id, and how good it is.
using Things = std::vector<std::tuple<int32_t, uint64_t, int32_t, int32_t, int32_t>>;
Things compared; // sorted

// Calls `use` with everything in the bag that can be given away, and with its entry for a list of Things.
template <class Use>
void forEachFree(const TeamInfo& team, Use use) {
    for (const auto& item : team.inventory.FindAllItems(CollectionMaterial::canGive, false))
        use(*item,
            Things::value_type{item->type, item->Id, item->strengthen, item->tier, item->optionSlotGrade});
    team.inventory.foreachAllMaterials([&](const auto& stack) {
        use(*stack, Things::value_type{stack->subId, 0, 0, 0, 0});
    });
}

// Remembers each material of a collection for which there is something new. `serves` tells whether there is.
template <class Check>
void added(CollectionSourceType sourceType, const TeamInfo& teamInfo, const Check& serves) {
    const auto* table = Data::CollectionTable();
    if (!table) return;
    bool isNews = false;
    for (const CollectionData* collection : table->getListBySourceType(sourceType)) {
        if (collection->IsContentLocked() || teamInfo.isCollectionCompleted(collection->id)) continue;
        Places& cached = cachedMaterials[CollectionTable::ConvertCollectionType(*collection)];
        for (int32_t i = 0; i < std::ssize(collection->materials); ++i) {
            const Place place{collection->id, i};
            if (cached.contains(place) || !serves(collection->materials[i], *collection)) continue;
            cached.insert(place);
            isNews = true;
        }
    }
    if (isNews) NotifierManager::Notify(NotifyType::Collection);
}

} // namespace

void CollectionNotifierCache::Clear() {
    cachedMaterials.clear();
    compared.clear();
}

// Looks through the whole stock at once: to compare each thing with each material would take too long.
void CollectionNotifierCache::OnInit(const TeamInfo& teamInfo) {
    Clear();
    const CollectionStock stock(teamInfo);
    using enum CollectionSourceType;
    for (const CollectionSourceType sourceType : {Item, Pet, Vehicle}) {
        added(sourceType, teamInfo,
              [&](const auto& material, const auto& data) { return stock.has(data, material); });
    }
    forEachFree(teamInfo, [](const auto&, const auto& key) { compared.push_back(key); });
    std::ranges::sort(compared);
}

void CollectionNotifierCache::OnBagChanged(const TeamInfo& teamInfo) {
    Things now;
    forEachFree(teamInfo, [&](const auto& thing, const auto& key) {
        now.push_back(key);
        if (!std::ranges::binary_search(compared, key)) OnAdded(thing, teamInfo);
    });
    std::ranges::sort(now);
    compared = std::move(now);
}

void CollectionNotifierCache::OnAdded(const ItemSchema& item, const TeamInfo& teamInfo) {
    added(CollectionSourceType::Item, teamInfo,
          [&](const auto& material, const auto& collection) { return material.CheckItem(item, collection); });
}

void CollectionNotifierCache::OnAdded(const MaterialSchema& stack, const TeamInfo& teamInfo) {
    added(CollectionSourceType::Item, teamInfo,
          [&](const auto& material, const auto&) { return material.checkItemType(ItemType{stack.subId}); });
}

// Whether somebody can be given for the collection. A pet that is out searching cannot.
static bool serves(const CollectionMaterial& material, const PetSchema& pet, const TeamInfo& team) {
    return !pet.isSearching() && material.CheckPet(pet, team);
}
static bool serves(const CollectionMaterial& material, const VehicleSchema& vehicle, const TeamInfo& team) {
    return material.CheckVehicle(vehicle, team);
}

void CollectionNotifierCache::OnAdded(const PetSchema& pet, const TeamInfo& teamInfo) {
    added(CollectionSourceType::Pet, teamInfo,
          [&](const auto& material, const auto&) { return serves(material, pet, teamInfo); });
}

void CollectionNotifierCache::OnAdded(const VehicleSchema& vehicle, const TeamInfo& teamInfo) {
    added(CollectionSourceType::Vehicle, teamInfo,
          [&](const auto& material, const auto&) { return serves(material, vehicle, teamInfo); });
}

bool CollectionNotifierCache::IsCached(const CollectionData& data, int32_t matIdx) {
    return cachedMaterials[CollectionTable::ConvertCollectionType(data)].contains({data.id, matIdx});
}

// --- What he can give now ---

namespace {

bool DoCheckMaterial(const TeamInfo& mine, const CollectionData& data, const CollectionMaterial& material) {
    const auto isIt = [&](const auto& companion) { return serves(material, *companion, mine); };
    switch (data.sourceType()) {
        case CollectionSourceType::Item:
            return mine.inventory.hasCollectionMaterialItem(data, material, 1);
        case CollectionSourceType::Pet:
            return std::ranges::any_of(mine.petList, isIt);
        case CollectionSourceType::Vehicle:
            return std::ranges::any_of(mine.vehicleList, isIt);
        case CollectionSourceType::None:
            break;
    }
    return false;
}

// Whether the player can see the collection.
bool isOffered(const TeamInfo& mine, const CollectionData& data, const DateTimeOffset& now) {
    return !mine.isCollectionCompleted(data.id) && !data.IsContentLocked() && data.IsInEventTime(now);
}

bool isFull(const TeamInfo& mine, const CollectionData& data, int32_t matIdx) {
    return mine.getCollectionImprinted(data, matIdx) >= data.materials[matIdx].count;
}
bool isFull(const TeamInfo& mine, const CollectionData& data) {
    for (int32_t i = 0; i < std::ssize(data.materials); ++i) {
        if (!isFull(mine, data, i)) return false;
    }
    return true;
}

// Whether the player has something for any of these places. Places for which he has nothing any more are
// forgotten, and count as new when he has something again.
bool hasImprintable(const TeamInfo& mine, Places& places, const DateTimeOffset& now) {
    const auto& table = *Data::CollectionTable();
    for (auto each = places.begin(); each != places.end();) {
        const CollectionData* const data = table.Get(each->id);
        const bool isMissing = data && isOffered(mine, *data, now) &&
                               each->index < std::ssize(data->materials) && !isFull(mine, *data, each->index);
        if (isMissing && DoCheckMaterial(mine, *data, data->materials[each->index])) return true;
        if (!isMissing) {
            ++each;
            continue;
        }
        std::erase_if(compared, [&, &material = data->materials[each->index]](const auto& thing) {
            return material.checkItemType(ItemType{std::get<0>(thing)});
        });
        each = places.erase(each);
    }
    return false;
}

} // namespace

bool CollectionNotifierCache::hasCompletable(const TeamInfo& mine, Maybe<CollectionType> type) {
    const auto* const table = Data::CollectionTable();
    if (!table) return false;
    const DateTimeOffset now = TimeUtil::Now();
    const auto isMeant = [&](CollectionType each) { return !type.present() || each == *type; };
    for (const auto& [id, counts] : mine.collection.collectingCounts) {
        const CollectionData* const begun = table->Get(id);
        if (begun && isMeant(CollectionTable::ConvertCollectionType(*begun)) &&
            isOffered(mine, *begun, now) && isFull(mine, *begun))
            return true;
    }
    return std::ranges::any_of(cachedMaterials, [&](auto& each) {
        return isMeant(each.first) && hasImprintable(mine, each.second, now);
    });
}

} // namespace game
