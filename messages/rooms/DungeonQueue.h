#pragma once

#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Three ways into a waiting room. All are answered by DungeonQueue_Enqueue::Result.

// Joins a room.
class DungeonQueue_Enqueue : public NetMsgBase {
public:
    GAME_NESTED_ENUM(ResultCode, Success, RoomIsFull, RoomIsNotExists, DungeonDisabled)
    class Result;

    Text dungeonId;
    uint64_t roomId = 0;           // 0 for whatever room fits
    bool createIfNotExist = false; // or else for a new one
    int32_t difficulty = 0;

    // The name of the queue in which players wait for that dungeon.
    static std::string makeQueueId(std::string_view fieldId);

    void doSync(ISynchronizer& s) override {
        s.sync("dungeonId", dungeonId);
        s.sync("roomId", roomId);
        s.sync("createIfNotExist", createIfNotExist);
        s.sync("difficulty", difficulty);
    }
};

// The client shows a text for each other code than Success, with the member's name as its key. The rest then
// means nothing.
class DungeonQueue_Enqueue::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    ResultCode result = ResultCode::Success;
    uint64_t roomId = 0;
    Text dungeonId;
    int32_t difficulty = 0;
    bool isPublic = false; // this and the next as in DungeonRoomChangeOption
    bool isAutoStart = false;

    void doSync(ISynchronizer& s) override {
        s.syncenum("result", result);
        s.sync("roomId", roomId);
        s.sync("dungeonId", dungeonId);
        s.sync("difficulty", difficulty);
        s.sync("isPublic", isPublic);
        s.sync("isAutoStart", isAutoStart);
    }
};

class DungeonRoomCreate : public NetMsgBase {
public:
    using Result = DungeonQueue_Enqueue::Result;

    Text dungeonId;
    int32_t difficulty = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("dungeonId", dungeonId);
        s.sync("difficulty", difficulty);
    }
};

// Uses a ticket from the bag for a room of its dungeon.
class CreateTicketDungeon : public NetMsgBase {
public:
    using Result = DungeonQueue_Enqueue::Result;

    ItemType itemType = ItemType::None;

    void doSync(ISynchronizer& s) override { s.syncenum("itemType", itemType); }
};

// A ticket for a dungeon is gone from the bag.
class DungeonTicketUsedNotify : public NetMsgResult {
public:
    ItemType itemType = ItemType::None;

    void doSync(ISynchronizer& s) override { s.syncenum("itemType", itemType); }
};

// Leaves the room or the queue.
class DungeonQueue_Dequeue : public NetMsgBase {
public:
    class Result;
};

class DungeonQueue_Dequeue::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

} // namespace game::NetMsg
