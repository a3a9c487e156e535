/*
 * Checks, feeds and removes the equipment and stacks that a character gives to a pet or vehicle.
 * The calls belong in that order: feed uses the items without asking whether they exist, which
 * isPossible has to find out, and settle takes away what feed still needs to read. It only refers
 * to its two lists, so they must outlive it.
 */
#include "state/companions/CompanionMeal.h"

#include <algorithm>
#include <map>
#include <set>

#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "state/TeamInfo.h"
#include "state/companions/CompanionGrowth.h"

namespace game {

bool CompanionMeal::isFood(const ItemData& data) {
    using enum ItemKindType;
    return !data.disabled &&
           (data.kindType == Equip || data.kindType == Accessory || data.kindType == ExpPet);
}

bool CompanionMeal::isSpare(const TeamInfo& team, const ItemSchema& item) {
    const ItemData* const data = item.data();
    return data && isFood(*data) && data->kindType != ItemKindType::ExpPet &&
           !item.GetFlag(ItemFlag::Locked, false) && !team.inventory.isEquiped(item.Id);
}

bool CompanionMeal::isPossible(const TeamInfo& team) const {
    std::set<uint64_t> seen;
    for (const uint64_t id : items) {
        const auto item = team.findItem(id, true);
        // An id given twice is refused, or one item would feed twice.
        if (!item || !seen.insert(id).second || !isSpare(team, *item)) return false;
    }
    std::map<int32_t, int64_t> counts;
    for (const auto& stack : mats) {
        if (!stack || stack->num < 1) return false;
        // Stacks of one type are added up before they are compared: two of 3 need 6 in the bag,
        // though each alone would pass with 3.
        counts[stack->type()] += stack->num;
    }
    return std::ranges::all_of(counts, [&](const auto& count) {
        const ItemData* const data = Data::GetItemData(count.first);
        return data && data->kindType == ItemKindType::ExpPet && isFood(*data) &&
               team.inventory.countMaterial(count.first) >= count.second;
    });
}

void CompanionMeal::feed(const TeamInfo& team, CompanionGrowth& growth) const {
    for (const uint64_t id : items) growth.eat(*team.findItem(id, true)->data());
    for (const auto& stack : mats) growth.eat(*stack->data(), stack->num);
}

void CompanionMeal::settle(TeamInfo& team) const {
    for (const uint64_t id : items) {
        // The temporary bag is tried only when the item was not in the inventory.
        if (!team.inventory.removeItem(id)) team.removeItemInTemp(id);
    }
    for (const auto& stack : mats) team.inventory.takeMaterial(stack->type(), stack->num);
}

} // namespace game
