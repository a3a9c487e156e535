/*
 * Finds the recipe that turns a rune stone into a rune, checks whether a team can carry it out,
 * and swaps stones for rune. One test decides what counts as such a recipe, and both the search
 * and the check go through it before they read the first material.
 */
#include "state/growth/RuneMaking.h"

#include "data/craft/CraftTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "state/TeamInfo.h"

namespace game {

static bool isOf(ItemType type, ItemKindType kind) {
    const ItemData* const data = Data::GetItemData(type);
    return data && data->kindType == kind;
}

static bool makesRune(const CraftData& recipe) {
    // The test for an empty list has to stand before front, which is undefined without elements.
    return isOf(recipe.id, ItemKindType::Rune) && !recipe.materials.empty() &&
           isOf(recipe.materials.front().type, ItemKindType::RuneStone);
}

const CraftData* RuneMaking::recipeOf(ItemType stone) {
    // When several recipes begin with the same stone, the first in the table's order is taken.
    for (const CraftData* const recipe : Data::LoadedTable<CraftTable>().GetList()) {
        if (makesRune(*recipe) && recipe->materials.front().type == stone) return recipe;
    }
    return nullptr;
}

bool RuneMaking::isPossible(const TeamInfo& team, const CraftData& recipe) {
    // Passing this also proves that the result has item data, which the test for room below
    // dereferences.
    if (!makesRune(recipe)) return false;
    const CraftMaterial& stones = recipe.materials.front();
    return team.inventory.hasMaterial(static_cast<int32_t>(stones.type), stones.count) &&
           team.hasPoint(recipe.priceType, recipe.price) &&
           team.hasEmptyInventory(*Data::GetItemData(recipe.id), 1);
}

void RuneMaking::settle(TeamInfo& team, const MaterialSchema& stones,
                        const std::shared_ptr<ItemSchema>& rune) {
    // The number taken is that of the stack passed in, so the caller sets it to what the recipe
    // asks for.
    team.inventory.takeMaterial(stones.type(), stones.num);
    team.inventory.addItem(rune);
}

} // namespace game
