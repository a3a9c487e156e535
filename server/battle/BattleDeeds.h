#pragma once

#include <cstdint>

namespace game {

class FieldData;
class Monster;
class Player;
enum class ContentType : int32_t;

// Call these when a character has done something in a battle. They tell quests, achievements, events and the
// field guide.
namespace BattleDeeds {

uint64_t doerOf(const Monster* unit); // a pet's deeds are its owner's; 0 for nobody

void come(Player& player);                                     // has entered a field
void kill(Player& player, const Monster& killed, bool isBoss); // has hurt a monster that died
void killTogether(Player& player, const Monster& killed);      // the same, or somebody of his party has
void clearArea(Player& player, const FieldData& field);        // has won an area of a dungeon
void fight(Player& player, const FieldData& field, bool wins); // has fought a battle to its end

// Whether the story of this player waits until he has won such a battle, now or after a talk.
bool isAwaited(const Player& player, ContentType content);

} // namespace BattleDeeds
} // namespace game
