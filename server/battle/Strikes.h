#pragma once

#include <cstdint>

namespace game {

class FieldBattle;
class GameServer;
class Monster;
class Player;
class Skill;
class SkillTarget;

// Checks whether a player's unit may use a skill as its client asks. Clients check the same before they ask.
// It also remembers when and where each character has fought.
namespace Strikes {

// Whether the skill can be used on this target and reaches it. A target that moves may be some metres
// farther.
bool canReach(Monster& unit, const Skill& skill, const SkillTarget& target);
// Whether the skill is meant for a monster that has just fallen, within its reach. On a slow line the client
// still shows it alive.
bool comesTooLate(Monster& unit, const Skill& skill, const SkillTarget& target);
// For how many seconds the unit is still busy with its last skill, 0 when it may use another one. That is a
// little sooner than its client shows, since messages may come late or together.
float secondsBusy(const Player& player, const Monster& unit);
void begin(const Player& player, const Monster& unit, const Skill& skill); // the unit uses the skill now
// The player fights, too, whose friends are always quicker because his line is slow: `comesTooLate`.
void countLate(const Player& player, const Monster& unit);
// Whether the player's character or his pet has used a skill within the last `seconds`.
bool hasFoughtLately(const Player& player, float seconds = 120);
bool hasFoughtHere(const Player& player);         // whether they have done so in the player's present battle
void gather(const Player& player, float seconds); // the player begins to gather, which takes so long
bool isIdle(const Player& player, float seconds); // whether he has neither fought nor gathered for so long
// Whether the character has fought in this battle, also if its player has left since.
bool hasFoughtIn(const FieldBattle& battle, GameServer& server, uint64_t teamId);
void forgetBattle(const Player& player); // when he leaves a battle and shall get no reward from it

} // namespace Strikes
} // namespace game
