#pragma once

namespace game {

class BattleRules;
class Monster;
class Player;
class TeamInfo;

// What characters have eaten: a state of their unit, as ItemSkillTable has it.
namespace Meals {

// Some meals last beyond the battle in which they were eaten: keeps them with the character.
void keep(TeamInfo& team, const Monster& unit);
void resume(const TeamInfo& team, Monster& unit, BattleRules& rules);
// Some meals bring a reward when their eater beats another player. It comes by mail.
void payForVictory(const Player& winner, const TeamInfo& loser);

} // namespace Meals
} // namespace game
