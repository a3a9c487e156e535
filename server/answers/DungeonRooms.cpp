// Rooms in which parties gather for a dungeon: the ways in and out.
#include "server/subjects/contests/DungeonRooms.h"

#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomList.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/subjects/contests/DungeonEntry.h"
#include "server/subjects/contests/DungeonParty.h"
#include "server/subjects/social/Invitations.h"

namespace game {
namespace {

using namespace NetMsg;
using ResultCode = DungeonQueue_Enqueue::ResultCode;
using Room = DungeonRooms::Room;

// Serves just two kinds of dungeon, boss dungeons and guild PvP; a chaos dungeon goes through
// useTicket instead. All checks come before open, so a refused request leaves no room behind.
void createRoom(Player& player, const DungeonRoomCreate& request, DungeonQueue_Enqueue::Result& reply) {
    const BattleType type = DungeonEntry::dungeonOf(request.dungeonId).type;
    require(type == BattleType::BossDungeon || type == BattleType::GuildPvP, "field.notfound");
    require(player.inOpenField(), "travel.onlyfromfield");
    DungeonEntry::need(player, request.dungeonId, request.difficulty);
    DungeonParty::open(player, request.dungeonId, request.difficulty, reply);
}

// The request names a kind of ticket and no dungeon, so the first chaos dungeon in the field table
// that takes this ticket is meant. Its room is opened with difficulty 0.
void useTicket(Player& player, const CreateTicketDungeon& request, DungeonQueue_Enqueue::Result& reply) {
    const auto opens = [&](const FieldData* field) {
        const auto* const chaos = dynamic_cast<const ChaosDungeonData*>(field);
        return chaos && chaos->ticketType == request.itemType;
    };
    // Kept in a variable because found points into it until the end of the method.
    const auto all = Data::FieldTable()->GetAll();
    const auto found = std::ranges::find_if(all, opens);
    // Has to come before the lines below, which look at what found points to.
    require(found != all.end(), "field.notfound");
    require(player.inOpenField(), "travel.onlyfromfield");
    require(DungeonEntry::hasOpened(player, **found), "dungeon.noticket");
    DungeonEntry::need(player, (*found)->id, 0);
    DungeonParty::open(player, (*found)->id, 0, reply);
}

// Finds the room that the request names or, without a number, the one that suits best. Idle rooms come behind
// the others, and last the one that he has left himself: its leader may never begin.
std::map<uint64_t, Room>::iterator find(const Player& player, DungeonRooms& rooms,
                                        const DungeonQueue_Enqueue& request) {
    // A room named by number is returned as it is, even if it is private, full or for another
    // dungeon. The caller has to check that.
    if (request.roomId != 0) return rooms.all.find(request.roomId);
    auto best = rooms.all.end();
    // One more than the worst sum of faults, 2 + 1 = 3, so that even such a room is better than
    // none.
    int32_t fewest = 4; // faults
    for (auto each = rooms.all.begin(); each != rooms.all.end(); ++each) {
        const Room& room = each->second;
        const auto isUnwanted = [&](uint64_t member) {
            return avoid(player.server.findPlayer(member), player);
        };
        // Private rooms can be entered by number only. Unwanted members rule out a room only while
        // it is led.
        const bool suits = room.dungeonId == request.dungeonId.get() &&
                           room.difficulty == request.difficulty && room.isPublic &&
                           DungeonEntry::hasPlaceFor(player, room) &&
                           !(room.isLed() && std::ranges::any_of(room.members, isUnwanted));
        // An idle room that he has not left counts 1 and beats a busy one that he has left, which
        // counts 2.
        const int32_t faults =
            (room.tired.contains(player.team->Id()) ? 2 : 0) + (DungeonParty::isIdle(room) ? 1 : 0);
        // Among equals the first one stays, which is the one with the lowest number.
        if (suits && faults < fewest) {
            best = each;
            fewest = faults;
        }
    }
    return best;
}

const CharacterState<Pace> entrancePace(
    "dungeonentrancepace"); // the others hear each time who comes and goes

// Leads the team back into its own room, into another one or, if the request gives no number,
// perhaps into a new one.
void enqueue(Player& player, const DungeonQueue_Enqueue& request, DungeonQueue_Enqueue::Result& reply) {
    require(player.inOpenField(), "travel.onlyfromfield");
    DungeonRooms& rooms = dungeonRooms.of(player);
    const uint64_t teamId = player.team->Id();
    const auto found = find(player, rooms, request);
    // Who is already in the room skips the checks below, so that asking again is not refused.
    if (found != rooms.all.end() && found->second.has(teamId))
        return DungeonParty::join(player, found->first, reply);
    // Who was sent away, or was not invited to a private room, gets the same answer as if the room
    // did not exist.
    const bool mayJoin = found != rooms.all.end() && !found->second.sentAway.contains(teamId) &&
                         (found->second.isPublic || found->second.invited.contains(teamId));
    if (mayJoin) {
        Room& room = found->second;
        DungeonEntry::need(player, room.dungeonId, room.difficulty);
        // Comes before the question for a place, so that the answer takes into account what this
        // has changed.
        DungeonParty::makeRoomFor(player, room);
        if (!DungeonEntry::hasPlaceFor(player, room)) {
            // The room still has places, but none for him, so he is told so instead of hearing
            // that it is full. Once a start is set, the answer is RoomIsFull in any case.
            const bool isForOthers =
                DungeonEntry::isForFlag(room) && !DungeonEntry::isFull(room) && room.startsAt == 0;
            require(!isForOthers, "guildpvp.noplace");
            reply.result = ResultCode::RoomIsFull;
            return;
        }
        require(entrancePace.of(player).allows(20, 60), "request.toooften");
        return DungeonParty::join(player, found->first, reply);
    }
    // The answer for both early returns below; it is replaced only when a room is really opened.
    reply.result = ResultCode::RoomIsNotExists;
    if (request.roomId != 0) return; // whatever he lacks for another one
    // Asked even if no room will be opened, so that he hears first what he lacks for this dungeon.
    DungeonEntry::need(player, request.dungeonId, request.difficulty);
    const BattleType type = DungeonEntry::dungeonOf(request.dungeonId).type;
    // A single showdown opens a room in any case, a boss dungeon only if the request wants it. For
    // guild PvP none is opened here: that takes createRoom.
    const bool opens =
        type == BattleType::ShowDown_Single || (type == BattleType::BossDungeon && request.createIfNotExist);
    if (!opens) return;
    reply.result = ResultCode::Success;
    DungeonParty::open(player, request.dungeonId, request.difficulty, reply);
}
void dequeue(Player& player, const DungeonQueue_Dequeue&, DungeonQueue_Dequeue::Result&) {
    DungeonRooms& rooms = dungeonRooms.of(player);
    const auto own = rooms.of(player.team->Id());
    // Makes find rank this room behind those that he has not left. It has to happen before leave,
    // after which own may no longer point to a room.
    if (own != rooms.all.end() && own->second.isLed()) own->second.tired.insert(player.team->Id());
    DungeonParty::leave(player.server, player.team->Id());
}

void getList(Player& player, const DungeonRoomGetList& request, DungeonRoomGetList::Result& reply) {
    constexpr std::size_t most = 100;
    reply.rooms = std::vector<std::shared_ptr<DungeonRoomInfo>>();
    for (const auto& [id, room] : dungeonRooms.of(player).all) {
        if (!room.isPublic || room.dungeonId != request.dungeonId.get() ||
            room.difficulty != request.difficulty)
            continue;
        // Stands behind the filter, so that only rooms that match count towards the limit.
        if (reply.rooms.size() >= most) return;
        auto& info = *reply.rooms.edit().emplace_back(std::make_shared<DungeonRoomInfo>());
        info.dungeonId = room.dungeonId;
        info.difficulty = room.difficulty;
        info.roomId = id;
        info.masterId = room.master();
        info.memberCount = static_cast<int32_t>(room.members.size());
    }
}

const Answers answers(createRoom, useTicket, enqueue, dequeue, getList);

} // namespace
} // namespace game
