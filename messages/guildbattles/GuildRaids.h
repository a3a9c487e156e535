#pragma once

#include "battle/params/DungeonKinds.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/guild/GuildMsgResult.h"
#include "records/guild/GuildRaidParticipant.h"
#include "records/guild/GuildRaidSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// The client does not send it.
class GuildParticipateRaid : public NetMsgBase {
public:
    class Result;

    int32_t raidId = 0;

    void doSync(ISynchronizer& s) override { s.sync("raidId", raidId); }
};

class GuildParticipateRaid::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    uint64_t memberId = 0;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("memberId", memberId);
    }
};

class GetGuildRaidList : public NetMsgBase {
public:
    class Result;
};

class GetGuildRaidList::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    List<std::shared_ptr<GuildRaidSchema>> list;
    List<std::shared_ptr<GuildRaidParticipant>> myParticipants; // the player's part in them

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("list", list);
        s.sync("myParticipants", myParticipants);
    }
};

class GetGuildRaidDetail : public NetMsgBase {
public:
    class Result;

    uint64_t raidId = 0;

    void doSync(ISynchronizer& s) override { s.sync("raidId", raidId); }
};

class GetGuildRaidDetail::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<GuildRaidParticipant>> participatns;

    void doSync(ISynchronizer& s) override { s.sync("dmgs", participatns); }
};

class CreateGuildRaid : public NetMsgBase {
public:
    class Result;

    Text fieldId;

    void doSync(ISynchronizer& s) override { s.sync("fieldId", fieldId); }
};

class CreateGuildRaid::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    std::shared_ptr<GuildRaidSchema> info;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("info", info);
    }
};

class EnterGuildRaidBattle : public NetMsgBase {
public:
    class Result;

    uint64_t raidId = 0;

    void doSync(ISynchronizer& s) override { s.sync("raidId", raidId); }
};

class EnterGuildRaidBattle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<GuildRaidBattleParam> battleParam;

    void doSync(ISynchronizer& s) override { s.sync("battleParam", battleParam); }
};

// The client does not send it.
class LeaveGuildRaidBattle : public NetMsgBase {
public:
    class Result;

    uint64_t raidId = 0;

    void doSync(ISynchronizer& s) override { s.sync("raidId", raidId); }
};

class LeaveGuildRaidBattle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

class ReceiveGuildRaidReward : public NetMsgBase {
public:
    class Result;

    uint64_t raidId = 0;

    void doSync(ISynchronizer& s) override { s.sync("raidId", raidId); }
};

class ReceiveGuildRaidReward::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override { s.sync("reward", reward); }
};

class GuildRaidPlayerDied : public NetMsgResult {
public:
    uint64_t monsterUid = 0;

    void doSync(ISynchronizer& s) override { s.sync("monsterUid", monsterUid); }
};

class GuildRaidBattleResult : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    uint64_t raidId = 0;
    int32_t winTeamFlag = 0; // 0 when the guild has won
    int32_t newexp = 0;      // of the guild, after it

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("raidId", raidId);
        s.sync("winTeamFlag", winTeamFlag);
        s.sync("newexp", newexp);
    }
};

} // namespace game::NetMsg
