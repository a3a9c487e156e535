#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// A waiting room for a dungeon.
class DungeonRoomInfo : public ISyncObjectNullable {
public:
    Text dungeonId;         // of its field
    int32_t difficulty = 0; // 0 where the dungeon has none
    uint64_t roomId = 0;
    uint64_t masterId = 0; // the team id of the member who leads the room
    int32_t memberCount = 0;

    void sync(ISynchronizer& s) override {
        s.sync("dungeonId", dungeonId);
        s.sync("difficulty", difficulty);
        s.sync("roomId", roomId);
        s.sync("masterId", masterId);
        s.sync("memberCount", memberCount);
    }
};

// Asks for the rooms of a dungeon.
class DungeonRoomGetList : public NetMsgBase {
public:
    class Result;

    Text dungeonId;
    int32_t difficulty = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("dungeonId", dungeonId);
        s.sync("difficulty", difficulty);
    }
};

class DungeonRoomGetList::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<DungeonRoomInfo>> rooms;

    void doSync(ISynchronizer& s) override { s.sync("rooms", rooms); }
};

} // namespace game::NetMsg
