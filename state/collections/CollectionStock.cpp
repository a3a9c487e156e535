/*
 * Takes a snapshot of what a character could give to collections, grouped by type: single items,
 * pets and vehicles as things with a place in one order, materials as a sum per type. The
 * questions about a place in a collection are answered from that snapshot, while progress and
 * completion are read from the team at each call. take removes chosen units from the snapshot
 * alone, so that a later search does not offer them again. The snapshot points to the team's items
 * without owning them, so it must not be used once they are gone.
 */
#include "state/collections/CollectionStock.h"

#include <algorithm>

#include "core/math/CappedSum.h"
#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/TeamInfo.h"
#include "state/bag/ItemOrder.h"

namespace game {

namespace {

// The material of a collection that names just this kind of pet or mount.
template <class Companion>
CollectionMaterial placeFor(const Companion& companion) {
    CollectionMaterial mat;
    mat.matId = companion.type;
    return mat;
}

} // namespace

CollectionStock::CollectionStock(const TeamInfo& team) : team_(team) {
    auto items = team.inventory.FindAllItems(
        [](const ItemSchema& item) { return CollectionMaterial::canGive(item); }, false);
    sortByRating(items, team.level(), true);
    int32_t place = 0;
    // place is the item's position after the sort by rating. It runs on through pets and vehicles,
    // so things of different types can be put back into one order later.
    for (const auto& item : items) items_[item->type].push_back({item->Id, place++, item.get()});
    team.inventory.foreachAllMaterials([this](const auto& stack) {
        const ItemData* const data = Data::GetItemData(ItemType{stack->subId});
        if (data && data->GetFlag(ItemFlag::NoImprint)) return;
        int32_t& sum = stacks_[stack->subId];
        // The bag may list several stacks of a type; they count as one sum.
        sum = cappedSum(sum, stack->num);
    });
    for (const auto& pet : team.petList) {
        // The check wants a material, but no collection is known yet, so placeFor makes one that
        // names the pet's own type.
        if (!pet->isSearching() && placeFor(*pet).CheckPet(*pet, team))
            pets_[pet->type.get()].push_back({pet->Id, place++, nullptr});
    }
    for (const auto& each : team.vehicleList) {
        if (placeFor(*each).CheckVehicle(*each, team))
            vehicles_[each->type.get()].push_back({each->Id, place++, nullptr});
    }
}

// Offers the things that serve this place to accept, one after the other, until it says true.
// Items must also be good enough for the collection; pets and vehicles have no item pointer and
// skip that test. Stacks are not covered, so callers add stackOf where they matter.
template <class Accept>
bool CollectionStock::anyOf(const CollectionData& data, const CollectionMaterial& mat, Accept accept) const {
    const auto among = [&](const auto& things, const auto& type) {
        const auto found = things.find(type);
        return found != things.end() && std::ranges::any_of(found->second, [&](const Thing& each) {
                   return (!each.item || data.isGoodEnough(*each.item)) && accept(each);
               });
    };
    switch (data.sourceType()) {
        case CollectionSourceType::Item:
            // Several item types may serve one place, so each of them is looked up. A pet or
            // vehicle place has just the type in matId.
            return !items_.empty() && std::ranges::any_of(mat.getServingTypes(), [&](ItemType type) {
                return among(items_, static_cast<int32_t>(type));
            });
        case CollectionSourceType::Pet:
            return among(pets_, mat.matId.get());
        case CollectionSourceType::Vehicle:
            return among(vehicles_, mat.matId.get());
        case CollectionSourceType::None:
            break;
    }
    return false;
}
template <class Use>
void CollectionStock::forEach(const CollectionData& data, const CollectionMaterial& mat, Use use) const {
    // The comma makes the result false whatever use does, so anyOf never stops early and visits
    // each fitting thing.
    anyOf(data, mat, [&](const Thing& each) { return use(each), false; });
}

int32_t CollectionStock::stackOf(const CollectionData& data, const CollectionMaterial& mat) const {
    if (data.sourceType() != CollectionSourceType::Item) return 0;
    const auto found = stacks_.find(static_cast<int32_t>(mat.getItemType()));
    return found == stacks_.end() ? 0 : found->second;
}

bool CollectionStock::has(const CollectionData& data, const CollectionMaterial& mat) const {
    return stackOf(data, mat) > 0 || anyOf(data, mat, [](const Thing&) { return true; });
}

int32_t CollectionStock::count(const CollectionData& data, const CollectionMaterial& mat) const {
    int32_t things = 0;
    forEach(data, mat, [&](const Thing&) { ++things; });
    return cappedSum(stackOf(data, mat), things);
}

// Picks up to count units, single things before the stack, and may give fewer, so the caller has
// to compare. With count 5, keepOne, three things and a stack of 10, the first thing is spared,
// two ids are taken and matNum is 3.
CollectionStock::Units CollectionStock::FindItems(const CollectionData& data, const CollectionMaterial& mat,
                                                  int32_t count, bool keepOne) const {
    Units units;
    if (count < 1) return units;
    Things things;
    forEach(data, mat, [&](const Thing& each) { things.push_back(each); });
    // forEach goes type by type, so the order across types has to be restored before the first is
    // spared and the next ones are picked.
    std::ranges::sort(things, {}, &Thing::place);
    int32_t stack = stackOf(data, mat);
    if (keepOne && !things.empty()) {
        things.erase(things.begin());
    } else if (keepOne) {
        // Only without any single thing does the spared unit come from the stack. An empty stack
        // becomes -1 here, which the clamp below turns into 0.
        --stack;
    }
    for (const Thing& each : things) {
        if (units.count() < count) units.ids.push_back(each.id);
    }
    units.matNum = std::clamp(stack, 0, count - units.count());
    return units;
}

// Expects units that FindItems gave for the same place, so the sum does not fall below 0. The team
// itself is not changed; Collecting::give does that.
void CollectionStock::take(const CollectionMaterial& mat, const Units& units) {
    const auto stack = stacks_.find(static_cast<int32_t>(mat.getItemType()));
    if (stack != stacks_.end()) stack->second -= units.matNum;
    const auto remove = [&](auto& things, const auto& type) {
        const auto found = things.find(type);
        if (found == things.end()) return;
        std::erase_if(found->second,
                      [&](const Thing& each) { return std::ranges::count(units.ids, each.id) > 0; });
    };
    if (units.ids.empty()) return;
    // The material does not tell its collection's source, so the ids are removed from all three
    // groups.
    for (const ItemType type : mat.getServingTypes()) remove(items_, static_cast<int32_t>(type));
    remove(pets_, mat.matId.get());
    remove(vehicles_, mat.matId.get());
}

bool CollectionStock::HasImprintableMaterial(const CollectionData& data, bool keepOne) const {
    if (team_.isCollectionCompleted(data.id)) return false;
    // Stays true when no place is missing anything. A collection that is filled but not yet
    // completed therefore gives true without any material.
    bool isFull = true;
    for (int32_t i = 0; i < std::ssize(data.materials); ++i) {
        const CollectionMaterial& mat = data.materials[i];
        if (team_.getCollectionImprinted(data, i) >= mat.count) continue;
        isFull = false;
        // keepOne counts as 0 or 1: one unit is enough without it, two are needed with it.
        if (count(data, mat) > keepOne) return true;
    }
    return isFull;
}

bool CollectionStock::canFill(const CollectionData& data) const {
    for (int32_t i = 0; i < std::ssize(data.materials); ++i) {
        // A place that wants 10 and has 7 misses 3, so 2 units in stock give false. A filled place
        // asks for nothing.
        const int32_t missing = data.materials[i].count - team_.getCollectionImprinted(data, i);
        if (missing > 0 && count(data, data.materials[i]) < missing) return false;
    }
    return !team_.isCollectionCompleted(data.id);
}

} // namespace game
