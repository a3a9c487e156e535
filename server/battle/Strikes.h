#pragma once

#include <cstdint>

namespace game {

class Monster;
class Player;
class Skill;
class SkillTarget;

// What the unit of a player may do with its skills, whatever his client asks for: clients look at the same
// before they ask.
namespace Strikes {

// Whom the skill is meant for, and near enough, with some patience for what is on its way.
bool canReach(Monster& unit, const Skill& skill, const SkillTarget& target);
// The seconds that the unit is still busy with what it has begun, 0 when it may begin something new. A late
// message, or some that come together, do no harm.
float wait(const Player& player, const Monster& unit);
void begin(const Player& player, const Monster& unit, const Skill& skill);
// Whether he has used any skill, himself or by his pet, within the last minutes.
bool hasFoughtLately(const Player& player);
bool hasFoughtHere(const Player& player); // in the battle where he is

} // namespace Strikes
} // namespace game
