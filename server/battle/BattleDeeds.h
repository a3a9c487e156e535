#pragma once

#include <cstdint>

namespace game {

class FieldData;
class GameServer;
class Monster;
class Player;
enum class ContentType : int32_t;

// Counts what a character does in battles for its quests and achievements, for events and the field guide.
namespace BattleDeeds {

uint64_t doerOf(const Monster* unit); // a pet's deeds are its owner's; 0 for nobody

void come(Player& player); // the player has arrived in the field where he is now
// A monster was killed that the player has hurt himself.
void kill(Player& player, const Monster& killed, bool isBoss);
// A monster was killed that the player or a member of his party has hurt.
void killTogether(Player& player, const Monster& killed);
void clearArea(Player& player, const FieldData& field); // the player's side has won an area of a battle
void fight(Player& player, const FieldData& field, bool wins); // the player has stayed until the result
// The same for who had lost his line by then, but has his reward. It counts when he next comes to a field.
void fightAway(GameServer& server, uint64_t teamId, const FieldData& field, bool wins);
// Whether the player must win a battle of this content to get on with his main quest, in its present step or
// a later one.
bool isAwaited(const Player& player, ContentType content);

} // namespace BattleDeeds
} // namespace game
