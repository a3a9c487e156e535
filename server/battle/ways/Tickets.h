#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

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
// Refuses a character below the level of the content or the field, one that comes outside the field's hours,
// and one without a ticket where the field takes any. Battles of guilds also ask for a guild and its level.
void need(const Player& player, const FieldData& field);
// Whether there is a place for the player in the room. Players on their way there have a place, too. One who
// never arrives, or has done nothing there for minutes, makes room for him.
bool findPlace(const Player& player, const FieldData& field, uint64_t room, int32_t places);
void needPlace(const Player& player, const FieldData& field, uint64_t room, int32_t places); // or refuses
// The same where others wait in line: as many as these go home, of those who are there or on their way.
void makeRoom(std::vector<Player*> there, std::ptrdiff_t waiting);
void use(Player& player, const FieldData& field); // one entry
void useThing(Player& player, ItemType ticket);   // that he has in his bag, for the same way in
// One entry of a character who has lost his line there, and has his reward by mail.
void useAway(GameServer& server, uint64_t teamId, const FieldData& field);
// Gives a ticket back to a player who returns after the server or his connection ended before the battle was
// decided. For lost connections only once in a game day, unless his story waits: otherwise everybody who is
// about to lose would cut his. False when there is nothing to give back.
bool giveBack(const Player& player);
void tellLost(Player& player); // that this was the second one, as soon as he is in a field
// Gives the ticket back to a player who came too late through no fault of his, but not what he has opened for
// others. Within a moment after the start, or with `always`, this does not count as his one of the day. Later
// it does: otherwise some would wait outside to see whether the others win.
void turnBack(Player& player, bool always = false);
// Gives the entry back to a player who leaves without a victory for which his story waits.
void letTryAgain(Player& player);
// Gives an entry to a player whose story has just come to a dungeon for which he has none left today.
void openForStory(Player& player);
void settle(GameServer& server, uint64_t teamId); // it is decided, or he has left
void settle(const Player& player);
// He loses his line, or turns away while others fight and he has not arrived: what he has opened is theirs.
void lose(const Player& player);
// Whether he has opened a dungeon with a thing from his bag, and could still have that back.
bool isOpener(const Player& player);
// Who has opened the dungeon to which the player goes, and has lost his line since; 0 for nobody.
uint64_t lostOpener(const Player& player);
// What he has opened is open by somebody else's thing by now: he has his own back.
void giveBackThing(const Player& player);

} // namespace Tickets
} // namespace game
