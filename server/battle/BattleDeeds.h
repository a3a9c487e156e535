#pragma once

#include <cstdint>

namespace game {

class FieldData;
class Monster;
class Player;
enum class ContentType : int32_t;

// What characters do in battles. All that counts it hears so: quests, achievements, events, the field guide.
namespace BattleDeeds {

uint64_t doerOf(const Monster* unit); // a pet's deeds are its owner's; 0 for nobody

void come(Player& player);                                     // to the field where he is now
void kill(Player& player, const Monster& killed, bool isBoss); // one that he has hurt himself
void killTogether(Player& player, const Monster& killed);      // one that he or somebody of his party has
void clearArea(Player& player, const FieldData& field);        // of a dungeon
void fight(Player& player, const FieldData& field, bool wins); // to the end

// Whether his story goes on only when he has won one of these battles, now or behind a talk.
bool isAwaited(const Player& player, ContentType content);

} // namespace BattleDeeds
} // namespace game
