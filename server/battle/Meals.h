#pragma once

namespace game {

class BattleRules;
class Monster;
class Player;
class TeamInfo;

// What characters have eaten strengthens them for a while, by a state of their unit (ItemSkillTable).
namespace Meals {

// Some meals last longer than the battle in which they were eaten. `keep` notes them when the character
// leaves, and `resume` gives their states to its unit in the next battle.
void keep(TeamInfo& team, const Monster& unit);
void resume(const TeamInfo& team, Monster& unit, BattleRules& rules);
// Sends the winner a reward by mail if he has eaten something that brings one for beating another player.
void payForVictory(const Player& winner, const TeamInfo& loser);

} // namespace Meals
} // namespace game
