// Rooms in which parties gather for a dungeon.
#include "server/subjects/DungeonRooms.h"

#include <algorithm>

#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/modes/ShowDownSingleTable.h"
#include "data/parameters/GameParameters.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "messages/rooms/DungeonRoomStart.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/Tickets.h"
#include "server/subjects/ShowDownSeason.h"

namespace game {

using namespace NetMsg;
using ResultCode = DungeonQueue_Enqueue::ResultCode;

void DungeonRooms::tell(GameServer& server, const Room& room, const NetMsgResult& message) {
    for (const uint64_t member : room.members) {
        if (Player* const player = server.findPlayer(member)) player->push(message);
    }
}

void DungeonRooms::leave(GameServer& server, uint64_t teamId) {
    for (auto& [id, room] : all) {
        if (std::erase(room.members, teamId) == 0 || room.members.empty()) continue;
        DungeonRoomLeaveNotify notify;
        notify.roomId = id;
        notify.masterId = room.members.front();
        notify.leavingTeam = teamId;
        tell(server, room, notify);
    }
    std::erase_if(all, [](const auto& room) { return room.second.members.empty(); });
}

namespace {

// Who may fight the boss at that difficulty.
void needBoss(const Player& player, const std::string& dungeonId, int32_t difficulty) {
    const auto* const boss = dynamic_cast<const BossDungeonData*>(Data::FieldTable()->Get(dungeonId));
    require(boss != nullptr, "field.notfound");
    const auto& levels = *boss->limitLevels;
    require(difficulty >= 0 && static_cast<std::size_t>(difficulty) < levels.size(), "field.notfound");
    require(player.team->level() >= levels[static_cast<std::size_t>(difficulty)], "dungeon.toolow");
    Tickets::need(player, *boss);
}
bool isShowDown(const std::string& fieldId) {
    const FieldData* const field = Data::FieldTable()->Get(fieldId);
    return field && field->type == BattleType::ShowDown_Single;
}
// Who may go where the room leads.
void need(const Player& player, const std::string& fieldId, int32_t difficulty) {
    require(player.inOpenField(), "field.notfound");
    if (!isShowDown(fieldId)) return needBoss(player, fieldId, difficulty);
    require(difficulty == 0, "field.notfound");
    require(ShowDownSeason::now().phase == ShowDownSingleSeasonPhase::InBattle, "dungeon.closed");
    Tickets::need(player, *Data::FieldTable()->Get(fieldId));
}
std::size_t placesIn(const std::string& fieldId) {
    return static_cast<std::size_t>(isShowDown(fieldId)
                                        ? Data::LoadedTable<ShowDownSingleTable>().PlayerCount
                                        : Data::LoadedTable<GameParameters>().dungeonMaxMember);
}

// All in the room hear who has come, and he hears who was there.
void introduce(Player& player, uint64_t id, const DungeonRooms::Room& room) {
    DungeonRoomEnterNotify coming, present;
    coming.roomId = present.roomId = id;
    coming.masterId = present.masterId = room.members.front();
    coming.addEnteringTeam(std::make_shared<AvatarGuildSchema>(player.team->team, nullptr));
    for (const uint64_t member : room.members) {
        Player* const other = player.server.findPlayer(member);
        if (!other) continue;
        present.addEnteringTeam(std::make_shared<AvatarGuildSchema>(other->team->team, nullptr));
        if (other != &player) other->push(coming);
    }
    player.pushLater(std::move(present));
}

void join(Player& player, uint64_t id, DungeonQueue_Enqueue::Result& reply) {
    DungeonRooms& rooms = dungeonRooms.of(player);
    DungeonRooms::Room& room = rooms.all[id];
    room.members.push_back(player.team->Id());
    reply.roomId = id;
    reply.dungeonId = room.dungeonId;
    reply.difficulty = room.difficulty;
    reply.isPublic = true;
    introduce(player, id, room);
}
void open(Player& player, const std::string& dungeonId, int32_t difficulty,
          DungeonQueue_Enqueue::Result& reply) {
    DungeonRooms& rooms = dungeonRooms.of(player);
    constexpr uint32_t gathering = 15; // seconds, for a showdown
    const uint32_t startsAt = isShowDown(dungeonId) ? TimeUtil::GetCurrentUSec() + gathering : 0;
    rooms.all[++rooms.lastId] = {dungeonId, difficulty, {}, false, startsAt};
    join(player, rooms.lastId, reply);
}

void createRoom(Player& player, const DungeonRoomCreate& request, DungeonQueue_Enqueue::Result& reply) {
    require(!isShowDown(request.dungeonId), "field.notfound"); // anybody may join that
    need(player, request.dungeonId, request.difficulty);
    dungeonRooms.of(player).leave(player.server, player.team->Id());
    open(player, request.dungeonId, request.difficulty, reply);
}

// One that he names, or any for that dungeon.
void enqueue(Player& player, const DungeonQueue_Enqueue& request, DungeonQueue_Enqueue::Result& reply) {
    need(player, request.dungeonId, request.difficulty);
    DungeonRooms& rooms = dungeonRooms.of(player);
    rooms.leave(player.server, player.team->Id());
    const std::size_t most = placesIn(request.dungeonId);
    const auto suits = [&](const auto& each) {
        return each.second.dungeonId == request.dungeonId.get() &&
               each.second.difficulty == request.difficulty &&
               !(each.second.startsAt != 0 && each.second.hasStarted) &&
               (request.roomId == 0 ? each.second.members.size() < most : each.first == request.roomId);
    };
    const auto found = std::ranges::find_if(rooms.all, suits);
    if (found != rooms.all.end() && found->second.members.size() < most) {
        join(player, found->first, reply);
    } else if (found != rooms.all.end()) {
        reply.result = ResultCode::RoomIsFull;
    } else if (request.createIfNotExist || isShowDown(request.dungeonId)) {
        open(player, request.dungeonId, request.difficulty, reply);
    } else {
        reply.result = ResultCode::RoomIsNotExists;
    }
}
void dequeue(Player& player, const DungeonQueue_Dequeue&, DungeonQueue_Dequeue::Result&) {
    dungeonRooms.of(player).leave(player.server, player.team->Id());
}

// --- The battle ---

void enter(Player& player, uint64_t id, const DungeonRooms::Room& room) {
    const FieldData& field = *Data::FieldTable()->Get(room.dungeonId);
    require(player.inOpenField(), "field.notfound");
    Tickets::need(player, field); // he may have used it meanwhile
    player.goTo(room.dungeonId, {}, id);
    Tickets::use(player, field);
    player.pushWaiting();
}

// All who are still in the fields.
void takeAlong(GameServer& server, uint64_t id, const DungeonRooms::Room& room) {
    for (const uint64_t member : room.members) {
        Player* const player = server.findPlayer(member);
        if (!player || player->room == id) continue;
        try {
            enter(*player, id, room);
        } catch (const InvalidOperationException&) {
        }
    }
}

// Who leads the room takes along all who can come. Later ones follow by themselves.
void startRoom(Player& player, const DungeonRoomStart&) {
    DungeonRooms& rooms = dungeonRooms.of(player);
    const auto own = rooms.of(player.team->Id());
    require(own != rooms.all.end(), "field.notfound");
    auto& [id, room] = *own;
    if (room.startsAt != 0) return; // by itself
    if (room.hasStarted) return enter(player, id, room);
    if (room.members.front() != player.team->Id()) return;
    enter(player, id, room);
    room.hasStarted = true;
    takeAlong(player.server, id, room);
}
// The server takes everybody along who can come, and waits for nobody's word.
void ready(Player&, const DungeonRoomReady&) {}

// A showdown begins when its time has come. All hear of it some seconds before.
void startShowDowns(GameServer& server) {
    constexpr uint32_t countdown = 5; // seconds, as the clients count
    DungeonRooms& rooms = dungeonRooms.of(server);
    std::vector<uint64_t> begun;
    for (auto& [id, room] : rooms.all) {
        if (room.startsAt == 0) continue;
        const uint32_t now = TimeUtil::GetCurrentUSec();
        const bool isFull = room.members.size() >= placesIn(room.dungeonId);
        if (isFull) room.startsAt = std::min(room.startsAt, now + countdown);
        if (!room.hasStarted && now + countdown >= room.startsAt) {
            room.hasStarted = true;
            DungeonRoomStart::WillBeStartedNotify notify;
            notify.battleId = id;
            notify.startingTick = TimeUtil::NowTicks() + TimeUtil::SecondsToTicks(countdown);
            DungeonRooms::tell(server, room, notify);
        }
        if (now < room.startsAt) continue;
        takeAlong(server, id, room);
        begun.push_back(id);
    }
    for (const uint64_t id : begun) rooms.all.erase(id);
}
const Chore showDowns(startShowDowns);

const Answers rooms(createRoom, enqueue, dequeue, startRoom, ready);

} // namespace
} // namespace game
