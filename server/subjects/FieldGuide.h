#pragma once

#include <cstdint>
#include <string_view>

#include "data/collections/FieldGuideTable.h"

namespace game {

class Player;
class RewardInfo;

// The field guide of who plays. It begins anew every week.
namespace FieldGuide {

// Before his client gets the character: then it gets the season, too.
void begin(Player& player);
// He has defeated or found so many of them. His client hears of what counts.
void count(Player& player, FieldGuideType type, std::string_view target, int32_t number);
void countThings(Player& player, const RewardInfo& found);

} // namespace FieldGuide
} // namespace game
