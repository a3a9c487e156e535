#pragma once

#include "data/rewards/RewardType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/guild/GuildMsgResult.h"
#include "records/guild/GuildDonateHistory.h"
#include "records/team/items/MaterialSchema.h"

namespace game::NetMsg {

class GuildDonate : public NetMsgBase {
public:
    class Result;

    List<std::shared_ptr<MaterialSchema>> mat;

    void doSync(ISynchronizer& s) override { s.sync("mat", mat); }
};

class GuildDonate::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    uint64_t memberId = 0;
    int32_t point = 0;
    List<std::shared_ptr<MaterialSchema>> mat;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("memberId", memberId);
        s.sync("point", point);
        s.sync("mat", mat);
    }
};

// What one member has donated.
class GuildGetDonateHistories : public NetMsgBase {
public:
    class Result;

    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override { s.sync("teamId", teamId); }
};

class GuildGetDonateHistories::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<GuildDonateHistory>> histories;

    void doSync(ISynchronizer& s) override { s.sync("histories", histories); }
};

// Once a game day.
class GuildAttendance : public NetMsgBase {
public:
    class Result;
};

class GuildAttendance::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    uint64_t memberId = 0;
    uint32_t attendanceTime = 0; // USec
    int32_t point = 0;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("memberId", memberId);
        s.sync("attendanceTime", attendanceTime);
        s.sync("point", point);
    }
};

// Gives a member some of the guild's funds.
class GuildDistributeTax : public NetMsgBase {
public:
    class Result;

    uint64_t memberid = 0;
    RewardType pointType = RewardType::Exp;
    int32_t distribution = 0; // the amount

    void doSync(ISynchronizer& s) override {
        s.sync("memberid", memberid);
        s.syncenum("pointType", pointType);
        s.sync("distribution", distribution);
    }
};

class GuildDistributeTax::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    uint64_t memberid = 0;
    Text memberName;
    RewardType pointType = RewardType::Exp;
    int32_t distribution = 0;
    uint64_t mailId = 0; // that brings it

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("memberid", memberid);
        s.sync("memberName", memberName);
        s.syncenum("pointType", pointType);
        s.sync("distribution", distribution);
        s.sync("mailId", mailId);
    }
};

// What the guild has now.
class GuildSkylightNotify : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    int32_t skylight = 0;
    int64_t crystal = 0;
    int64_t gold = 0;
    int32_t topaz = 0;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("skylight", skylight);
        s.sync("crystal", crystal);
        s.sync("gold", gold);
        s.sync("topaz", topaz);
    }
};

} // namespace game::NetMsg
