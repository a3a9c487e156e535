#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game::NetMsg {

// Who is in a waiting room. Members are known by their team ids.

class DungeonRoomEnterNotify : public NetMsgResult {
public:
    uint64_t roomId = 0;
    uint64_t masterId = 0; // who leads the room now
    List<std::shared_ptr<AvatarGuildSchema>> enteringTeams =
        std::vector<std::shared_ptr<AvatarGuildSchema>>();

    void addEnteringTeam(std::shared_ptr<AvatarGuildSchema> team) {
        enteringTeams.edit().push_back(std::move(team));
    }

    void doSync(ISynchronizer& s) override {
        s.sync("roomId", roomId);
        s.sync("masterId", masterId);
        s.sync("enteringTeams", enteringTeams);
    }
};

class DungeonRoomLeaveNotify : public NetMsgResult {
public:
    uint64_t roomId = 0;
    uint64_t masterId = 0; // who leads the room now
    uint64_t leavingTeam = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("roomId", roomId);
        s.sync("masterId", masterId);
        s.sync("leavingTeam", leavingTeam);
    }
};

// The master removes a member.
class DungeonRoomBan : public NetMsgBase {
public:
    class Notify;

    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override { s.sync("teamId", teamId); }
};

// To the removed member.
class DungeonRoomBan::Notify : public NetMsgResult {};

class DungeonRoomInvite : public NetMsgBase {
public:
    GAME_NESTED_ENUM(ResultCode, Success, NotConnected, Busy, ContentLocked, NoTicket)
    class Result;
    class Notify;

    uint64_t roomId = 0;
    uint64_t invitee = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("roomId", roomId);
        s.sync("invitee", invitee);
    }
};

// The client shows a text for every code, with the member's name as its key.
class DungeonRoomInvite::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    ResultCode result = ResultCode::Success;

    void doSync(ISynchronizer& s) override { s.syncenum("result", result); }
};

// To the invited character, who accepts with DungeonQueue_Enqueue.
class DungeonRoomInvite::Notify : public NetMsgResult {
public:
    Text dungeonId;
    int32_t difficulty = 0;
    uint64_t roomId = 0;
    std::shared_ptr<AvatarGuildSchema> invitor;

    void doSync(ISynchronizer& s) override {
        s.sync("dungeonId", dungeonId);
        s.sync("difficulty", difficulty);
        s.sync("roomId", roomId);
        s.sync("invitor", invitor);
    }
};

class DungeonRoomChat : public NetMsgBase {
public:
    class Notify;

    uint64_t roomId = 0;
    Text msg;
    Text emotion; // its key

    void doSync(ISynchronizer& s) override {
        s.sync("roomId", roomId);
        s.sync("msg", msg);
        s.sync("emotion", emotion);
    }
};

// To all in the room, and the reply to the one who wrote.
class DungeonRoomChat::Notify : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t roomId = 0;
    uint64_t senderId = 0;
    Text senderName;
    Text msg;
    Text emotion;

    void doSync(ISynchronizer& s) override {
        s.sync("roomId", roomId);
        s.sync("senderId", senderId);
        s.sync("senderName", senderName);
        s.sync("msg", msg);
        s.sync("emotion", emotion);
    }
};

} // namespace game::NetMsg
