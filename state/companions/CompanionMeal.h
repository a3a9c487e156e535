#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Maybe.h"

namespace game {

class CompanionGrowth;
class ItemData;
class ItemSchema;
class MaterialSchema;
class TeamInfo;

// What a character gives to a pet or vehicle at once: ids of equipment, and stacks that say how many of a
// type.
struct CompanionMeal {
    const List<uint64_t>& items;
    const List<std::shared_ptr<MaterialSchema>>& mats;

    static bool isFood(const ItemData& data); // equipment, and what is made for that
    // Whether the player can spare it: he neither wears it nor has locked it.
    static bool isSpare(const TeamInfo& team, const ItemSchema& item);

    // Whether the character has all that. What it found last may still lie in the temporary bag.
    bool isPossible(const TeamInfo& team) const;
    void feed(const TeamInfo& team, CompanionGrowth& growth) const;
    void settle(TeamInfo& team) const; // it is eaten
};

} // namespace game
