#pragma once

#include "core/containers/Maybe.h"
#include "tools/Battle/Say.h"

namespace game {

class RewardInfo;
class TeamInfo;

// What a character gets in the sample game.
namespace Loot {

// Gives it a reward, null for none, and says what that was.
void give(TeamInfo& team, RewardInfo* reward, const Say& say);
// Draws the reward from these rows of RewardTable.
void give(TeamInfo& team, const List<std::string>& rewardIds, const Say& say);

} // namespace Loot
} // namespace game
