#pragma once

#include <string_view>

namespace game {

class Player;
class RaceType;

// The quests of a character go on by what it does.
namespace Quests {

void killed(Player& player, const RaceType& race);
void visited(Player& player, std::string_view npcId);

} // namespace Quests
} // namespace game
