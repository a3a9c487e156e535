#pragma once

#include <cstdint>

#include "data/items/ItemType.h"

namespace game {

class ItemSchema;
class MersenneTwister;
class TeamInfo;

// An item hands its strengthen level on to a better one and is gone. That takes a ticket and topaz.
namespace Inheritance {

// Whether the target can take over from the source: one for the same place, better, but not by far, and not
// as strong.
bool suits(const ItemSchema& source, const ItemSchema& target);
int32_t price(const ItemSchema& source, const ItemSchema& target); // in topaz
// Whether the character has all that it takes, and wears neither of them.
bool isPossible(const TeamInfo& team, const ItemSchema& source, const ItemSchema& target, ItemType ticket);

// The server's part: draws how much the target gets.
void draw(MersenneTwister& random, const ItemSchema& source, ItemSchema& target, ItemType ticket);
// For client and server: ticket and source leave the bag, and the target becomes as it is now. The topaz is
// paid apart.
void settle(TeamInfo& team, uint64_t source, const ItemSchema& now, ItemType ticket);

} // namespace Inheritance

} // namespace game
