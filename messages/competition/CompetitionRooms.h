#pragma once

#include "data/quests/ContentType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/competition/CompetitionRoomInfo.h"
#include "messages/competition/GuildData.h"

namespace game::NetMsg::Competition {

// Finding and opening rooms. Whoever comes into one gets a CompetitionRoomInfoNotify.

class CompetitionGetRoomList : public NetMsgBase {
public:
    class Result;

    ContentType contentType = ContentType::None;
    int32_t page = 0;
    bool publicOnly = false;
    bool availableOnly = false; // without those that are full

    void doSync(ISynchronizer& s) override {
        s.syncenum("contentType", contentType);
        s.sync("page", page);
        s.sync("publicOnly", publicOnly);
        s.sync("availableOnly", availableOnly);
    }
};

class CompetitionGetRoomList::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<CompetitionRoomInfo>> rooms;
    int32_t page = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("rooms", rooms);
        s.sync("page", page);
    }
};

// The fields are those of CompetitionRoomInfo.
class CompetitionCreate : public NetMsgBase {
public:
    class Result;

    ContentType contentType = ContentType::None;
    Text title;
    bool isPublic = false;
    Text fieldId;
    Text password; // empty for none
    int64_t time = 0;
    bool isScore = false;
    int32_t scoreSuddenDeath = 0;
    std::shared_ptr<GuildData> globalGuild; // this and the next only between guilds of two game servers
    std::shared_ptr<GuildData> globalGuild2;
    int32_t serverIdx = -1; // the game server of the room; the client leaves it open

    void doSync(ISynchronizer& s) override {
        s.syncenum("contentType", contentType);
        s.sync("title", title);
        s.sync("isPublic", isPublic);
        s.sync("fieldId", fieldId);
        s.sync("password", password);
        s.sync("time", time);
        s.sync("isScore", isScore);
        s.sync("scoreSuddenDeath", scoreSuddenDeath);
        s.sync("globalGuild", globalGuild);
        s.sync("globalGuild2", globalGuild2);
        s.sync("serverIdx", serverIdx);
    }
};

class CompetitionCreate::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// To a character who has come into the room.
class CompetitionRoomInfoNotify : public NetMsgResult {
public:
    std::shared_ptr<CompetitionRoomInfo> room;

    void doSync(ISynchronizer& s) override { s.sync("room", room); }
};

} // namespace game::NetMsg::Competition
