#pragma once

#include <cstdint>

namespace game {

class FieldBattle;
class GameServer;
class Monster;
class Player;
class Skill;
class SkillTarget;

// Checks what clients ask of a player's unit: whether it may use its skills so. Clients check the same before
// they ask.
namespace Strikes {

// Whether the skill is meant for this target, and near enough, with some patience for what is on its way.
bool canReach(Monster& unit, const Skill& skill, const SkillTarget& target);
// The seconds for which the unit is still busy, 0 when it may begin something new. Messages that come late or
// together do no harm.
float wait(const Player& player, const Monster& unit);
void begin(const Player& player, const Monster& unit, const Skill& skill);
// Whether the player or his pet has used any skill within the last minutes.
bool hasFoughtLately(const Player& player, float seconds = 120);
bool hasFoughtHere(const Player& player);         // in the battle where he is
void gather(const Player& player, float seconds); // he begins to
bool isIdle(const Player& player, float seconds); // has neither fought nor gathered for so long
// Whether that character has fought in the battle, which he may have left since.
bool hasFoughtIn(const FieldBattle& battle, GameServer& server, uint64_t teamId);
void forgetBattle(const Player& player); // what he has left has nothing more for him

} // namespace Strikes
} // namespace game
