// What the members of a room for a dungeon do there: who leads it chooses, and all invite others.
#include "messages/rooms/DungeonRoomMembers.h"

#include "core/time/TimeUtil.h"
#include "messages/rooms/DungeonRoomStart.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/subjects/contests/DungeonEntry.h"
#include "server/subjects/contests/DungeonParty.h"
#include "server/subjects/contests/DungeonRooms.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Invitations.h"

namespace game {
namespace {

using namespace NetMsg;
using Room = DungeonRooms::Room;

// The first is how long one room must wait before it invites the same player again; the second is
// how long askAgain may repeat an invitation.
constexpr float secondsBetweenInvitations = 30, secondsToAnswer = 60;

void changeOption(Player& player, const DungeonRoomChangeOption& request) {
    auto& [id, room] = DungeonParty::ledBy(player);
    // Compared before the new value overwrites the old one. A change of isPublic alone must not
    // lead to a start.
    const bool isForStart = room.isAutoStart != request.isAutoStart;
    room.isPublic = request.isPublic;
    room.isAutoStart = request.isAutoStart;
    DungeonRoomChangeOption::Notify notify;
    notify.isPublic = room.isPublic;
    notify.isAutoStart = room.isAutoStart;
    DungeonParty::tell(player.server, room, notify);
    // Comes after the members have been told, so they know the new options before anything begins.
    if (isForStart) DungeonParty::beginIfFull(player.server, id, room);
}

void ban(Player& player, const DungeonRoomBan& request) {
    auto& [id, room] = DungeonParty::ledBy(player);
    // The leader cannot send himself away, and the other must be in this very room.
    require(request.teamId != player.team->Id() && room.has(request.teamId), "dungeon.noroom");
    require(!room.lostLead.isAwaited(), "leader.away");
    // Takes back the invitation and the place as a guest and marks him as sent away before he
    // leaves. The room is not used again after leave.
    room.invited.erase(request.teamId);
    room.guests.erase(request.teamId);
    room.sentAway.insert(request.teamId);
    DungeonParty::leave(player.server, request.teamId);
    if (Player* const banned = player.server.findPlayer(request.teamId)) DungeonParty::tellSentAway(*banned);
}

// Whether somebody is with others in another room, or in line. Who is still alone in his own can be asked:
// friends who meet may open one each.
bool waitsElsewhere(GameServer& server, uint64_t teamId) {
    DungeonRooms& rooms = dungeonRooms.of(server);
    const auto his = rooms.of(teamId);
    // Who has no room at all waits nowhere.
    if (his == rooms.all.end()) return false;
    const Room& room = his->second;
    return room.members.size() > 1 || room.startsAt != 0 || !room.isLed();
}

// Finds out whether somebody can be invited, without changing anything. A missing player is
// handled first, because the rest reads from him.
DungeonRoomInvite::ResultCode stateOf(const Player* whom, const Room& room) {
    using enum DungeonRoomInvite::ResultCode;
    if (!whom) return NotConnected;
    const uint64_t teamId = whom->team->Id();
    const auto last = room.invited.find(teamId);
    // Blocks only a repeated invitation to this room: after one at second 0, another at second 20
    // gives Busy, while one at second 30 is allowed.
    const bool isAsked =
        last != room.invited.end() &&
        TimeUtil::NowTicks() < last->second.when + TimeUtil::SecondsToTicks(secondsBetweenInvitations);
    if (isAsked || !whom->inOpenField() || waitsElsewhere(whom->server, teamId)) return Busy;
    // need throws when something is lacking. That is the invited player's lack, so it becomes a
    // code for the inviter instead of an error.
    try {
        DungeonEntry::need(*whom, room.dungeonId, room.difficulty);
        return Success;
    } catch (const InvalidOperationException& e) {
        // The string_view makes this compare the text and not the pointers. Every other reason is
        // told as ContentLocked.
        return e.what() == std::string_view("dungeon.noticket") ? NoTicket : ContentLocked;
    }
}
const CharacterState<Pace> invitationPace("dungeonpace"); // also from one room after the other

// Leaves the time of the invitation alone, so that asking again after a lost connection does not
// extend it. The connection is noted because askAgain recognizes by it who has come back on a new
// one.
void ask(Player& whom, uint64_t roomId, Room& room, uint64_t by) {
    DungeonRooms::Invitation& invitation = room.invited[whom.team->Id()];
    invitation.by = by;
    invitation.connection = whom.connection.id();
    DungeonRoomInvite::Notify notify;
    notify.dungeonId = room.dungeonId;
    notify.difficulty = room.difficulty;
    notify.roomId = roomId;
    notify.invitor = GuildLife::cardOf(whom.server, by);
    whom.push(notify);
}

void invite(Player& player, const DungeonRoomInvite& request, DungeonRoomInvite::Result& reply) {
    auto& [id, room] = DungeonParty::of(player);
    // The player may have changed rooms since his client sent this.
    require(id == request.roomId, "dungeon.noroom");
    Player* const whom = player.server.findPlayer(request.invitee);
    // Who may not invite this player learns only that he is busy.
    reply.result =
        whom && !mayInvite(player, *whom) ? DungeonRoomInvite::ResultCode::Busy : stateOf(whom, room);
    if (reply.result != DungeonRoomInvite::ResultCode::Success) return;
    // Only invitations that can really go out count for the pace, and it is checked before the
    // room is changed.
    keepPace(player, invitationPace);
    room.invited[request.invitee].when = TimeUtil::NowTicks();
    // An invitation by the leader also makes him a guest, lifts an earlier ban and forgives his
    // delays. One by another member does none of this.
    if (room.master() == player.team->Id()) {
        room.guests[request.invitee] = player.team->Id();
        room.sentAway.erase(request.invitee);
        room.delays.forgive(request.invitee);
    }
    ask(*whom, id, room, player.team->Id());
}

// Asks those again who have lost their lines since, as soon as they are back: the invitation may have gone
// with them.
void askAgain(GameServer& server) {
    const int64_t now = TimeUtil::NowTicks();
    DungeonRooms& rooms = dungeonRooms.of(server);
    for (auto& [id, room] : rooms.all) {
        for (auto& [teamId, last] : room.invited) {
            // Counted from the first sending: who comes back after 40 seconds is asked again, who
            // comes back after 61 is not.
            const bool isOpen = now <= last.when + TimeUtil::SecondsToTicks(secondsToAnswer);
            Player* const whom = isOpen ? server.findPlayer(teamId) : nullptr;
            // A player who has no unit yet is left for a later round; his connection is not noted,
            // so he still counts as new then.
            if (!whom || !whom->unit() || last.connection == whom->connection.id()) continue;
            // Noted even if he turns out to be busy, so there is one attempt for each new
            // connection.
            last.connection = whom->connection.id();
            // ask looks up the entry that this loop stands on. It exists already, so nothing is
            // added to the map during the walk.
            if (whom->inOpenField() && !waitsElsewhere(server, teamId)) ask(*whom, id, room, last.by);
        }
    }
}

const Chore asking(askAgain);
const Answers answers(changeOption, ban, invite);

} // namespace
} // namespace game
