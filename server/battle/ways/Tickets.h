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
class TeamInfo;
enum class BattleType : int32_t;
enum class ItemType : int32_t;

// What the sample game's server asks of a character for a battle. Tickets, of the day or bought ones, are
// entries or seconds, as ContentsUnlockTable says. Some dungeons are opened with a thing from the bag
// besides.
//
// What a player has paid is remembered until his battle is decided or he leaves it. If neither happens, since
// the server has ended or he has lost his connection, he gets it back.
namespace Tickets {

// The field of that name. Refuses the request when it has none, or is for other battles.
const FieldData& fieldOf(const Text& id, BattleType type);
// Refuses a character below the level of the content or the field, one that comes outside the field's hours,
// and one without a ticket where the field takes any. Battles of guilds also ask for a guild and its level.
void need(const Player& player, const FieldData& field);
bool has(const TeamInfo& team, const FieldData& field); // a ticket of today, or the field takes none
// Whether there is a place for the player in the room. Players on their way there have a place, too. One who
// never arrives, or has done nothing there for minutes, makes room for him.
bool findPlace(const Player& player, const FieldData& field, uint64_t room, int32_t places);
void needPlace(const Player& player, const FieldData& field, uint64_t room, int32_t places); // or refuses
// Sends such players home for others who wait in line, `waiting` of them at most. `there` are all who are in
// the room or on their way to it.
void makeRoom(std::vector<Player*> there, std::ptrdiff_t waiting);

// --- Paying ---

// Takes one entry for the battle to which the player goes, or in which he is. Fields without entries are
// free.
void use(Player& player, const FieldData& field);
// Takes one entry of a character whose player has lost his connection and gets his reward by mail.
void useAway(GameServer& server, uint64_t teamId, const FieldData& field);
// Opens the battle to which the player goes, for all who come, with a thing from his bag.
void useThing(Player& player, ItemType ticket);
// Whether he has opened a battle in this way that is not decided yet.
bool isOpener(const Player& player);
bool hasOpenedForOthers(const Player& player); // and whether others are there, or on their way
// Call it when the battle that this character has opened is decided, and others were there: it does not get
// the thing back.
void spendThing(GameServer& server, uint64_t teamId, const FieldBattle& battle);

// --- What becomes of it ---

void arrive(const Player& player); // call it when the player has entered any battle
// Call it when the player's battle is decided or he has left it: he does not get back what he has paid.
void settle(const Player& player);
// The same for a character whose player may be away. Does nothing if he has paid for another battle since.
void settle(GameServer& server, uint64_t teamId, const FieldBattle& battle);
// Call it when a player comes back to the game. Unless he can go on in his battle, he gets back what he has
// paid. For connections that are lost in the battle that is so once in a game day, or when his story waits
// for a victory there: otherwise everybody who is about to lose would disconnect.
void comeBack(const Player& player);
// Tells a player who has entered a field that he did not get his entry back, if that is so.
void tellLost(Player& player);
// Gives the ticket back to a player who came too late through no fault of his. Within a moment after he has
// paid, or with `always`, this does not count as his one time of the day. Later it does: otherwise some would
// wait outside to see whether the others win.
void turnBack(Player& player, bool always = false);
// Call it when a player goes elsewhere. Who is still on his way to what he has just paid has it back: on a
// slow line he sees nothing of that way, and chooses another one.
void changeWay(Player& player);
// Sends a player home who is still on his way to a battle that is over, with his ticket.
void comeTooLate(Player& late);
// Gives the entry back to a player who leaves without a victory for which his story waits.
void letTryAgain(Player& player);
// Gives an entry to a player whose story has just come to a dungeon for which he has none left today.
void openForStory(Player& player);

} // namespace Tickets
} // namespace game
