#pragma once

#include <memory>

#include "data/items/ItemType.h"

namespace game {

class CraftData;
class ItemSchema;
class MaterialSchema;
class TeamInfo;

// A character makes a rune out of the stones for it, which its recipe names first, and gold.
namespace RuneMaking {

// Null for what is no rune stone, or one of which nothing is made.
const CraftData* recipeOf(ItemType stone);
// Whether it has all that, and room for the rune. False for any other recipe.
bool isPossible(const TeamInfo& team, const CraftData& recipe);
// For client and server: the stones leave the bag, and the rune comes. The gold is paid apart.
void settle(TeamInfo& team, const MaterialSchema& stones, const std::shared_ptr<ItemSchema>& rune);

} // namespace RuneMaking

} // namespace game
