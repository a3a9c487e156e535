/*
 * Changes who belongs to a dungeon room in the shared DungeonRooms state, and tells the members
 * who are online. open creates a room and hands over to join, which first takes the player out of
 * another room he is in. A full room that starts by itself passes from join through beginIfFull to
 * begin. There startsAt becomes non-zero, which means that the countdown runs, until cancel sets
 * it back to 0. leave erases a room together with its last member, so a Room reference must not be
 * used after that.
 */
#include "server/subjects/contests/DungeonParty.h"

#include "core/time/TimeUtil.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "messages/rooms/DungeonRoomStart.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/contests/DungeonEntry.h"
#include "server/subjects/contests/DungeonRooms.h"
#include "server/subjects/guilds/Guilds.h"

namespace game {

using namespace NetMsg;
using Room = DungeonRooms::Room;

static constexpr uint32_t gatheringSeconds = 15; // for a showdown

std::pair<const uint64_t, Room>& DungeonParty::of(const Player& player) {
    DungeonRooms& rooms = dungeonRooms.of(player);
    const auto own = rooms.of(player.team->Id());
    require(own != rooms.all.end(), "dungeon.noroom");
    return *own;
}
// A showdown refuses even its first member here, because isLed() is false while gathersUntil is
// set.
std::pair<const uint64_t, Room>& DungeonParty::ledBy(const Player& player) {
    auto& own = of(player);
    require(own.second.isLed() && own.second.master() == player.team->Id(), "dungeon.notleader");
    return own;
}

void DungeonParty::tell(GameServer& server, const Room& room, const NetMsgResult& message, uint64_t except) {
    std::vector<Player*> there;
    for (const uint64_t member : room.members) {
        Player* const player = member == except ? nullptr : server.findPlayer(member);
        if (player) there.push_back(player);
    }
    pushToAll(there, message);
}

void DungeonParty::tellWhatKeeps(GameServer& server, const Room& room) {
    for (const uint64_t member : room.members) {
        Player* const player = server.findPlayer(member);
        // An absent member gets an empty reason, so the check below also keeps a null player from
        // being used.
        const std::string reason = player ? DungeonEntry::whyNot(*player, room) : std::string();
        if (!reason.empty()) player->push(*refusal(nullptr, reason));
    }
}

// Members stay, and isDue is left alone: a full room that begins by itself is still due after a
// cancelled start.
void DungeonParty::cancel(GameServer& server, Room& room) {
    room.startsAt = 0;
    tell(server, room, DungeonRoomStart::CanceledNotify());
    tellWhatKeeps(server, room);
}

// Once there are too many delays this only notes him in sentAway. Taking him out of the members is
// up to the caller.
static bool delaysTooOften(Room& room, uint64_t teamId, bool isAttacked = false) {
    if (!room.delays.areTooMany(teamId, isAttacked)) return false;
    room.sentAway.insert(teamId);
    return true;
}

bool DungeonParty::isIdle(const Room& room) {
    constexpr float patience = 60; // seconds
    const int64_t since = room.waitsSince;
    // Adds the finished waits to the running one: 40 seconds in waited and 25 since waitsSince
    // make 65, which is idle. With waitsSince at 0 only waited counts.
    return room.waited + (since == 0 ? 0 : TimeUtil::NowTicks() - since) > TimeUtil::SecondsToTicks(patience);
}
// Somebody has gone. Nobody waits for who is alone.
static void stopWaiting(Room& room, bool hasLed) {
    const int64_t now = TimeUtil::NowTicks();
    const bool isAlone = room.members.size() == 1;
    // When a guest goes after 30 seconds and the leader stays alone, those 30 are saved and the
    // clock stops until join starts it again. The reset for a new leader must come after this, or
    // he would inherit the time.
    if (isAlone && room.waitsSince != 0) room.waited += now - room.waitsSince;
    if (hasLed) room.waited = 0; // they begin to wait for the next one
    if (isAlone || hasLed) room.waitsSince = isAlone ? 0 : now;
}

void DungeonParty::leave(GameServer& server, uint64_t teamId) {
    DungeonRooms& rooms = dungeonRooms.of(server);
    const auto own = rooms.of(teamId);
    if (own == rooms.all.end()) return;
    auto& [id, room] = *own;
    // Must be asked before the erase, since master() is simply the first member. For the same
    // reason an emptied room returns early below: it has no first member to name.
    const bool hasLed = room.master() == teamId;
    std::erase(room.members, teamId);
    room.isDue = false;
    if (room.members.empty()) return void(rooms.all.erase(own));
    stopWaiting(room, hasLed);
    DungeonRoomLeaveNotify notify;
    notify.roomId = id;
    notify.masterId = room.master();
    notify.leavingTeam = teamId;
    tell(server, room, notify);
    // A showdown keeps its countdown when somebody leaves. In a led room, going away during the
    // countdown counts as a delay and stops it for the others.
    if (room.startsAt == 0 || !room.isLed()) return;
    delaysTooOften(room, teamId);
    cancel(server, room);
}

void DungeonParty::tellSentAway(Player& player) {
    player.push(DungeonRoomBan::Notify());
    player.push(*refusal(nullptr, "match.sentaway"));
}

void DungeonParty::makeRoomFor(const Player& guest, Room& room) {
    if (!DungeonEntry::isForFlag(room) || room.startsAt != 0 || !room.guests.contains(guest.team->Id()))
        return;
    GameServer& server = guest.server;
    const Guilds& all = guilds.seenBy(server);
    const auto host = all.of(room.master()), own = all.of(guest.team->Id());
    if (own == host) return;
    // Works on a copy, because leave erases from room.members. The room itself survives: its
    // leader belongs to the host guild and is never put out here. Every stranger goes, not just as
    // many as the guest needs.
    for (const uint64_t member : std::vector(room.members)) {
        const auto guild = all.of(member);
        if (guild == host || guild == own || room.guests.contains(member)) continue;
        leave(server, member);
        if (Player* const stranger = server.findPlayer(member)) tellSentAway(*stranger);
    }
}

void DungeonParty::countDelays(GameServer& server, Room& room, const std::function<bool(uint64_t)>& comes) {
    // Also a copy, as leave changes the list. The leader is passed over, so the room cannot become
    // empty in this loop.
    for (const uint64_t member : std::vector(room.members)) {
        Player* const player = server.findPlayer(member);
        if (member == room.master() || comes(member)) continue;
        // An absent member counts as not attacked.
        if (!delaysTooOften(room, member, player && WaysOut::isAttacked(*player))) continue;
        leave(server, member);
        if (player) tellSentAway(*player);
    }
}

static DungeonRoomStart::WillBeStartedNotify startOf(uint64_t id, const Room& room) {
    DungeonRoomStart::WillBeStartedNotify notify;
    notify.battleId = id;
    notify.startingTick = room.startsAt;
    return notify;
}
void DungeonParty::begin(GameServer& server, uint64_t id, Room& room) {
    // Only a led room is held back by members who cannot go; a showdown gets its countdown
    // regardless.
    if (room.isLed() && !DungeonEntry::canAllGo(server, room)) return cancel(server, room);
    room.ready.clear();
    room.startsAt = TimeUtil::NowTicks() + TimeUtil::SecondsToTicks(noticeSeconds);
    tell(server, room, startOf(id, room));
}

void DungeonParty::beginIfFull(GameServer& server, uint64_t id, Room& room) {
    // isDue is set before begin and outlasts a cancelled start, while a countdown that already
    // runs is not started anew.
    room.isDue = room.isAutoStart && DungeonEntry::isFull(room);
    if (room.isDue && room.startsAt == 0) begin(server, id, room);
}

// Whether he was there before, and has lost his line. It counts once: he may leave later, and come for
// another fight.
static bool takeReturn(Room& room, uint64_t teamId) {
    // Any value but 0 would end the mark of a lost line, so a second call for the same member
    // returns false.
    constexpr int64_t longAgo = 1; // tick
    const auto last = room.invited.find(teamId);
    if (last == room.invited.end() || last->second.when != 0) return false;
    last->second.when = longAgo;
    return true;
}

void DungeonParty::join(Player& player, uint64_t id, DungeonQueue_Enqueue::Result& reply) {
    Room& room = dungeonRooms.of(player).all.at(id);
    const uint64_t teamId = player.team->Id();
    const bool isNew = !room.has(teamId);
    DungeonRoomEnterNotify notify;
    notify.roomId = id;
    if (isNew) {
        // Leaves the old room before entering this one, as rooms.of finds just the first room that
        // has him. The reference to this room stays valid: he is not in it yet, so leave cannot
        // erase it.
        leave(player.server, teamId);
        // A leader who returns in time goes to the front and thereby leads again; others go to the
        // end.
        room.members.insert(room.lostLead.takeBack(teamId) ? room.members.begin() : room.members.end(),
                            teamId);
        if (room.members.size() > 1 && room.waitsSince == 0) room.waitsSince = TimeUtil::NowTicks();
        notify.masterId = room.master();
        notify.addEnteringTeam(GuildLife::cardOf(player.server, player.team->Id()));
        tell(player.server, room, notify, teamId);
        // The others have heard of the newcomer alone. The same message is then filled again for
        // him, with all members who are online.
        notify.enteringTeams.edit().clear();
    }
    notify.masterId = room.master();
    for (const uint64_t member : room.members) {
        if (const Player* const other = player.server.findPlayer(member))
            notify.addEnteringTeam(GuildLife::cardOf(other->server, other->team->Id()));
    }
    player.pushLater(notify);
    reply.roomId = id;
    reply.dungeonId = room.dungeonId;
    reply.difficulty = room.difficulty;
    reply.isPublic = room.isPublic;
    reply.isAutoStart = room.isAutoStart;
    // takeReturn uses up the mark, so it runs only for somebody who was not in the room. A
    // returning member leaves hasGone as it is, and a party that has already gone does not set out
    // again because of him.
    if (isNew && !takeReturn(room, teamId)) room.hasGone = false;
    if (isNew && !room.hasGone) beginIfFull(player.server, id, room); // else they would pay once more
    // His client shows the room only once it has the reply, and what it heard before is lost.
    if (room.startsAt != 0) player.pushLater(startOf(id, room));
}
void DungeonParty::open(Player& player, const std::string& dungeonId, int32_t difficulty,
                        DungeonQueue_Enqueue::Result& reply) {
    DungeonRooms& rooms = dungeonRooms.of(player);
    // The new room has no members until join below adds the player, who thus becomes its first
    // member.
    Room& room = rooms.all[++rooms.lastId];
    room.dungeonId = dungeonId;
    room.difficulty = difficulty;
    if (DungeonEntry::isShowDown(dungeonId))
        room.gathersUntil = TimeUtil::GetCurrentUSec() + gatheringSeconds;
    join(player, rooms.lastId, reply);
}

} // namespace game
