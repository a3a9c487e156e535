#pragma once

#include <cstdint>

namespace game {

class FieldBattle;
class GameServer;
class Monster;
class Player;
class Skill;
class SkillTarget;

// Whether the units of a player may use a skill when his client asks for it, and when he has last fought.
// Honest clients check the same before they ask.
namespace Strikes {

// Whether the skill is meant for this target, and the unit is near enough. Some metres more are allowed, as
// the target may have moved meanwhile.
bool canReach(Monster& unit, const Skill& skill, const SkillTarget& target);
// The seconds until the unit may use its next skill, 0 when it may now. Half a second less than the last one
// takes, as messages may come late or together.
float wait(const Player& player, const Monster& unit);
void begin(const Player& player, const Monster& unit, const Skill& skill); // call it when it uses one
void gather(const Player& player, float seconds); // call it when he begins to gather, which takes so long
// Whether the player or his pet has used any skill within these seconds.
bool hasFoughtLately(const Player& player, float seconds = 120);
bool hasFoughtHere(const Player& player); // in the battle where he is
// Whether that character has fought in this battle, also when he has left it since.
bool hasFoughtIn(const FieldBattle& battle, GameServer& server, uint64_t teamId);
bool isIdle(const Player& player, float seconds); // he has neither fought nor gathered for so long
void forgetBattle(const Player& player);          // he has fought nowhere, for the two questions above

} // namespace Strikes
} // namespace game
