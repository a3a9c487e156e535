#pragma once

#include <cstdint>
#include <string_view>

#include "data/collections/FieldGuideTable.h"

namespace game {

class Player;
class RewardInfo;

// The field guide of who plays. It begins anew every week.
namespace FieldGuide {

// Call it before the client gets its character, so that it gets the season, too.
void begin(Player& player);
// Counts what the player has defeated or found. His client hears of it if it matters.
void count(Player& player, FieldGuideType type, std::string_view target, int32_t number);
void countThings(Player& player, const RewardInfo& found);

} // namespace FieldGuide
} // namespace game
