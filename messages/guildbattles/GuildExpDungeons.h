#pragma once

#include "battle/params/DungeonKinds.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/guild/GuildMsgResult.h"
#include "records/guild/GuildExpDungeonSchema.h"

namespace game::NetMsg {

class GetGuildExpDungeonList : public NetMsgBase {
public:
    class Result;
};

class GetGuildExpDungeonList::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    List<std::shared_ptr<GuildExpDungeonSchema>> list;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("list", list);
    }
};

class CreateGuildExpDungeon : public NetMsgBase {
public:
    class Result;

    Text fieldId;

    void doSync(ISynchronizer& s) override { s.sync("fieldId", fieldId); }
};

class CreateGuildExpDungeon::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    std::shared_ptr<GuildExpDungeonSchema> info;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("info", info);
    }
};

class EnterGuildExpDungeonBattle : public NetMsgBase {
public:
    class Result;

    uint64_t dungeonId = 0;

    void doSync(ISynchronizer& s) override { s.sync("dungeonId", dungeonId); }
};

class EnterGuildExpDungeonBattle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<GuildExpDungeonBattleParam> battleParam;

    void doSync(ISynchronizer& s) override { s.sync("battleParam", battleParam); }
};

// The client does not send it.
class LeaveGuildExpDungeonBattle : public NetMsgBase {
public:
    class Result;

    uint64_t dungeonId = 0;

    void doSync(ISynchronizer& s) override { s.sync("dungeonId", dungeonId); }
};

class LeaveGuildExpDungeonBattle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

class GuildExpDungeonResult : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    uint64_t dungeonId = 0;
    int32_t newexp = 0; // of the guild, after it

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("dungeonId", dungeonId);
        s.sync("newexp", newexp);
    }
};

} // namespace game::NetMsg
