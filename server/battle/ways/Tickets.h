#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "core/containers/Maybe.h"

namespace game {

class FieldBattle;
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
// What he has in his bag opens the battle to which he goes, for all who come. It is spent when that is
// decided, whoever is there then, or when he leaves it himself.
void useThing(Player& player, ItemType ticket);
void spendThing(GameServer& server, uint64_t teamId, const FieldBattle& battle); // it is decided
// One entry of a character who has lost his line there, and has his reward by mail.
void useAway(GameServer& server, uint64_t teamId, const FieldData& field);
// For who comes back to the game. If the server or his connection has ended before the battle was decided,
// and he cannot go on there, he has back what he has paid. For lost connections only once in a game day,
// unless his story waits: otherwise everybody who is about to lose would cut his.
void comeBack(const Player& player);
void tellLost(Player& player); // that this was the second one, as soon as he is in a field
// Gives the ticket back to a player who came too late through no fault of his. Within a moment after the
// start, or with `always`, this does not count as his one of the day. Later it does: otherwise some would
// wait outside to see whether the others win.
void turnBack(Player& player, bool always = false);
// Gives the entry back to a player who leaves without a victory for which his story waits.
void letTryAgain(Player& player);
// Gives an entry to a player whose story has just come to a dungeon for which he has none left today.
void openForStory(Player& player);
void arrive(const Player& player); // in the battle for which he has paid, if for any
// It is decided, or he has left. Who is away may have paid for another battle since, which goes on.
void settle(const Player& player);
void settle(GameServer& server, uint64_t teamId, const FieldBattle& battle);
// Whether he has opened a dungeon with a thing from his bag, and it is not decided.
bool isOpener(const Player& player);
bool hasOpenedForOthers(const Player& player); // who are there, or on their way

} // namespace Tickets
} // namespace game
