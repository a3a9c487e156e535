#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"

namespace game {

class FieldData;
class GameServer;
class Player;
enum class BattleType : int32_t;
enum class ItemType : int32_t;

// What the sample game's server asks of a character for a battle. Tickets, of the day or bought ones, are
// entries or seconds, as ContentsUnlockTable says.
namespace Tickets {

// The field of that name. Refuses the request when it has none, or is for other battles.
const FieldData& fieldOf(const Text& id, BattleType type);
// Refuses the request of who has not reached the content or the field's level, who comes outside its hours,
// and who has no ticket left where it takes any. Battles of guilds ask for a guild, and for its level.
void need(const Player& player, const FieldData& field);
// Refuses who finds no place there, of so many. Those on their way have theirs, too; but who never arrives,
// or has done nothing there for minutes, gives it to others.
void needPlace(const Player& player, const FieldData& field, uint64_t room, int32_t places);
void use(Player& player, const FieldData& field); // one entry
void useThing(Player& player, ItemType ticket);   // that he has in his bag, for the same way in
// The server, or his line, has ended before the battle was decided: when he comes again, he has it back. A
// lost line once in a game day: else it would save everybody who is about to lose. False when there is none.
bool giveBack(const Player& player);
// He has come too late for it, through no fault of his: the same, but for what he has opened for the others.
// A short battle gives it back each time. Else some would wait outside to see whether the others win. Always
// to who has nothing of it.
void turnBack(Player& player, bool always = false);
void settle(GameServer& server, uint64_t teamId); // it is decided, or he has left
void settle(const Player& player);
void lose(const Player& player); // he loses his line: what he has opened for others is theirs

// A stay that is paid by its length. Whoever has used up his time goes back to his field.
void beginStay(Player& player); // where he is now
void endStay(Player& player);   // and pays

} // namespace Tickets
} // namespace game
