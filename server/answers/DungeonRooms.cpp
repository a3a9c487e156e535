// Rooms in which parties gather for a dungeon.
#include "server/subjects/DungeonRooms.h"

#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomStart.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/Tickets.h"

namespace game {
namespace {

using namespace NetMsg;
using ResultCode = DungeonQueue_Enqueue::ResultCode;

// Who may fight the boss at that difficulty.
void needBoss(const Player& player, const std::string& dungeonId, int32_t difficulty) {
    const auto* const boss = dynamic_cast<const BossDungeonData*>(Data::FieldTable()->Get(dungeonId));
    require(boss != nullptr, "field.notfound");
    const auto& levels = *boss->limitLevels;
    require(difficulty >= 0 && static_cast<std::size_t>(difficulty) < levels.size(), "field.notfound");
    require(player.team->level() >= levels[static_cast<std::size_t>(difficulty)], "dungeon.toolow");
    Tickets::need(player, *boss);
}

void join(Player& player, uint64_t id, DungeonQueue_Enqueue::Result& reply) {
    DungeonRooms& rooms = dungeonRooms.of(player);
    DungeonRooms::Room& room = rooms.all[id];
    room.members.push_back(player.team->Id());
    reply.roomId = id;
    reply.dungeonId = room.dungeonId;
    reply.difficulty = room.difficulty;
    reply.isPublic = true;
}
void open(Player& player, const std::string& dungeonId, int32_t difficulty,
          DungeonQueue_Enqueue::Result& reply) {
    DungeonRooms& rooms = dungeonRooms.of(player);
    rooms.all[++rooms.lastId] = {dungeonId, difficulty, {}, false};
    join(player, rooms.lastId, reply);
}

void createRoom(Player& player, const DungeonRoomCreate& request, DungeonQueue_Enqueue::Result& reply) {
    require(player.inOpenField(), "field.notfound");
    needBoss(player, request.dungeonId, request.difficulty);
    dungeonRooms.of(player).leave(player.team->Id());
    open(player, request.dungeonId, request.difficulty, reply);
}

// One that he names, or any for that dungeon.
void enqueue(Player& player, const DungeonQueue_Enqueue& request, DungeonQueue_Enqueue::Result& reply) {
    require(player.inOpenField(), "field.notfound");
    needBoss(player, request.dungeonId, request.difficulty);
    DungeonRooms& rooms = dungeonRooms.of(player);
    rooms.leave(player.team->Id());
    const auto most = static_cast<std::size_t>(Data::LoadedTable<GameParameters>().dungeonMaxMember);
    const auto suits = [&](const auto& each) {
        return each.second.dungeonId == request.dungeonId.get() &&
               each.second.difficulty == request.difficulty &&
               (request.roomId == 0 ? each.second.members.size() < most : each.first == request.roomId);
    };
    const auto found = std::ranges::find_if(rooms.all, suits);
    if (found != rooms.all.end() && found->second.members.size() < most) {
        join(player, found->first, reply);
    } else if (found != rooms.all.end()) {
        reply.result = ResultCode::RoomIsFull;
    } else if (request.createIfNotExist) {
        open(player, request.dungeonId, request.difficulty, reply);
    } else {
        reply.result = ResultCode::RoomIsNotExists;
    }
}
void dequeue(Player& player, const DungeonQueue_Dequeue&, DungeonQueue_Dequeue::Result&) {
    dungeonRooms.of(player).leave(player.team->Id());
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

// Who leads the room takes along all who can come. Later ones follow by themselves.
void startRoom(Player& player, const DungeonRoomStart&) {
    DungeonRooms& rooms = dungeonRooms.of(player);
    const auto own = rooms.of(player.team->Id());
    require(own != rooms.all.end(), "field.notfound");
    auto& [id, room] = *own;
    if (room.hasStarted) return enter(player, id, room);
    if (room.members.front() != player.team->Id()) return;
    enter(player, id, room);
    room.hasStarted = true;
    for (const uint64_t member : room.members) {
        Player* const other = player.server.findPlayer(member);
        if (!other || other == &player) continue;
        try {
            enter(*other, id, room);
        } catch (const InvalidOperationException&) {
        }
    }
}

const Answers rooms(createRoom, enqueue, dequeue, startRoom);

} // namespace
} // namespace game
