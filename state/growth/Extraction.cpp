/*
 * Adds up what a batch of things yields and costs when taken apart, and carries out the exchange
 * on a team. Each thing leads to a table row, whose materials and gold go into the sums kept here.
 * The suits checks look for the same rows, but add does not run them, so the caller asks them
 * first. Settling works from its arguments and not from these sums; of this object it reads just
 * the type.
 */
#include "state/growth/Extraction.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/text/Format.h"
#include "data/craft/ExtractItemAddTable.h"
#include "data/craft/ExtractTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/IRebuyable.h"
#include "records/team/pets/PetSchemaBase.h"
#include "state/TeamInfo.h"

namespace game {

static const ExtractData* rowOf(const std::string& id) {
    return Data::ExtractTable()->Get(id);
}

static void grow(int32_t& sum, double more) {
    // A double holds INT32_MAX exactly, and the cap comes before the cast, which would be
    // undefined for a larger value. A sum of 2147483000 and 1000 more ends at 2147483647.
    constexpr double most = std::numeric_limits<int32_t>::max();
    sum = static_cast<int32_t>(std::min(sum + more, most));
}

const ExtractData* Extraction::rowOf(const ItemSchema& item) const {
    const ItemData* const data = item.data();
    // Costumes have a row only under the type Costume, and other items only under the other types.
    if (!data || data->isCostume() != (type_ == ExtractType::Costume)) return nullptr;
    if (type_ != ExtractType::Equipment) return game::rowOf(data->strId);
    // Equipment is looked up by its rank as text, so all items of one rank share a row. The other
    // types look up the item's own id.
    return data->isCashAccessory() ? nullptr : game::rowOf(toText(data->rank));
}

// --- What can be taken apart ---

bool Extraction::suits(const ItemSchema& item) const {
    return !item.equiped() && !item.GetFlag(ItemFlag::Locked, false) && item.periodEndTime == 0 &&
           rowOf(item);
}

bool Extraction::suits(const MaterialSchema& stack) const {
    return stack.data() && game::rowOf(stack.data()->strId);
}

bool Extraction::suits(const TeamInfo& team, const IRebuyable& companion) const {
    // Any type but Pet compares with the selected vehicle, so the type has to match the kind of
    // companion that is passed in.
    const bool goesWithHim =
        companion.Id == (type_ == ExtractType::Pet ? team.team.selectedPetId : team.team.selectedVehicleId);
    // The cast gives null for a companion that is no pet, and so only pets can count as being
    // away.
    const auto* const pet = dynamic_cast<const PetSchemaBase*>(&companion);
    const bool isAway = pet && pet->isSearching();
    return !goesWithHim && !isAway && !companion.GetFlag(PetVehicleFlag::Locked) &&
           companion.periodEndTime == 0 && game::rowOf(companion.type);
}

// --- What it brings ---

void Extraction::add(const ItemSchema& item) {
    const ItemData* const data = item.data();
    if (!data) return;
    const float more = type_ == ExtractType::Equipment
                           ? Data::ExtractItemAddTable()->GetAddRate(
                                 item.tier, static_cast<int32_t>(data->grade), item.strengthen)
                           : 0;
    add(rowOf(item), 1, more);
}
void Extraction::add(const IRebuyable& companion) {
    add(game::rowOf(companion.type), 1, 0);
}
void Extraction::add(const MaterialSchema& stack) {
    if (stack.data()) add(game::rowOf(stack.data()->strId), stack.num, 0);
}

void Extraction::add(const ExtractData* row, int32_t times, float more) {
    if (!row) return;
    for (const CraftMaterial& each : row->materials) {
        auto found = std::ranges::find(materials_, each.type, &CraftMaterial::type);
        // Inserting may move the whole vector, so the iterator has to be taken anew from insert.
        if (found == materials_.end()) found = materials_.insert(found, {each.type, 0});
        // The extra is rounded for each material by itself and is not multiplied by times; a rate
        // other than 0 comes only with times 1. A count of 5 at rate 0.5 gives 2.5, rounded to 2,
        // and 7 in all; a count of 7 gives 3.5, rounded to 4, and 11 in all.
        const double extra = std::nearbyint(more * static_cast<float>(each.count)); // halves to even
        // Starting with a double keeps count times number out of int32_t, where a big stack could
        // overflow before the cap applies.
        grow(found->count, double{1} * each.count * times + extra);
    }
    grow(price_, row->priceGold);
}

void Extraction::settle(TeamInfo& team, const std::vector<uint64_t>& things, const Counts& stacks,
                        const Counts& gained) const {
    // Materials come before stacks go, so a type that is in both is added first and then taken
    // from the larger number.
    for (const auto& [type, count] : gained) team.inventory.addMaterial(type, count);
    for (const uint64_t id : things) {
        if (type_ == ExtractType::Pet) {
            team.removePet(id);
        } else if (type_ == ExtractType::Vehicle) {
            team.removeVehicle(id);
        } else {
            team.inventory.removeItem(id);
        }
    }
    for (const auto& [type, count] : stacks) team.inventory.takeMaterial(type, count);
}

} // namespace game
