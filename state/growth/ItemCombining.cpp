/*
 * Works out how many tries a list of material stacks is enough for, what they cost, whether a team
 * can pay, and what is used up. All of it rests on the total over all stacks. The recipe and the
 * list are held by reference and must outlive this object. The team is only read; taking things
 * from it is left to the caller.
 */
#include "state/growth/ItemCombining.h"

#include <algorithm>
#include <set>

#include "core/math/CappedSum.h"
#include "data/craft/ItemCombineTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/parameters/GameParameters.h"
#include "records/team/items/MaterialSchema.h"
#include "state/TeamInfo.h"

namespace game {

int32_t ItemCombining::boostItem() {
    return static_cast<int32_t>(Data::LoadedTable<GameParameters>().CombineBoostItem);
}

int32_t ItemCombining::triesOf(const List<std::shared_ptr<MaterialSchema>>& materials) {
    int32_t sum = 0;
    // Stacks are counted together, so odd ones can fill each other up: 3 and 2 make 5 materials
    // and 2 tries.
    for (const auto& each : materials) sum = cappedSum(sum, each->num);
    return sum / materialsPerTry;
}
int64_t ItemCombining::price() const {
    // Widened before multiplying, so that a high price times many tries does not overflow int32_t.
    return int64_t{recipe.price} * tries();
}

bool ItemCombining::isPossible(const TeamInfo& team) const {
    std::set<int32_t> types;
    const bool hasAll = std::ranges::all_of(materials, [&](const auto& each) {
        // The null test comes first, as the rest reads the stack. A type may occur only once,
        // because the bag is asked stack by stack: two stacks of 5 would both pass with just 5 in
        // the bag.
        return each && each->num > 0 && types.insert(each->type()).second && each->data() &&
               recipe.IsValidMaterial(*each->data()) && team.inventory.hasMaterial(each->type(), each->num);
    });
    // The stacks have to pass before tries is called, since it reads each of them without a null
    // test.
    return hasAll && std::ssize(types) <= mostTypes && tries() > 0 && tries() <= mostTries &&
           (!useBoost || team.inventory.hasMaterial(boostItem(), tries())) &&
           team.hasPoint(recipe.priceType, price());
}

List<std::shared_ptr<MaterialSchema>> ItemCombining::spent() const {
    List<std::shared_ptr<MaterialSchema>> all;
    int32_t left = tries() * materialsPerTry;
    for (const auto& each : materials) {
        // Stacks are used up in list order. With 3 and 2 there are 4 to take: 3 from the first, 1
        // from the second, and one stays.
        const int32_t count = std::min(left, each->num);
        if (count > 0) all.edit().push_back(std::make_shared<MaterialSchema>(0, each->type(), count));
        left -= count;
    }
    return all;
}

} // namespace game
