#pragma once

#include "engine/assets/Picture.h"

namespace game {

// A white digit, 0 to 9, with round ends and a dark rim, for the numbers of a fight. Bold ones are for the
// hardest blows.
Picture makeDigit(int digit, bool isBold);

// A round badge with the number of an item's tier, from 1 on.
Picture makeTierMark(int tier);

} // namespace game
