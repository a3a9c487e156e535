#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"

namespace game {

class ChaosDungeonData;
class FieldData;
class GameServer;
class Player;
enum class BattleType : int32_t;

// What the sample game's server asks of a character for a battle. Tickets, of the day or bought ones, are
// entries or seconds, as ContentsUnlockTable says.
namespace Tickets {

// The field of that name. Refuses the request when it has none, or is for other battles.
const FieldData& fieldOf(const Text& id, BattleType type);
// Refuses the request of who has not reached the content or the field's level, who comes outside its hours,
// and who has no ticket left where it takes any. Battles of guilds ask for a guild, and for its level.
void need(const Player& player, const FieldData& field);
void use(Player& player, const FieldData& field); // one entry
// For the item that opens it to all who go there with him. He is on his way, and has used his entry.
void open(Player& player, const ChaosDungeonData& field);

// Whose line, or server, ends before his dungeon does has his entry back when he comes again, once in a game
// day: else a cut line would save everybody who is about to lose.
void giveBack(const Player& player);
void settle(GameServer& server, uint64_t teamId); // he has seen its end, or left by himself

// A stay that is paid by its length. Whoever has used up his time goes back to his field.
void beginStay(Player& player); // where he is now
void endStay(Player& player);   // and pays

} // namespace Tickets
} // namespace game
