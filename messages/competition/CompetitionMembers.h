#pragma once

#include "data/field/BattleType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/competition/UserInfo.h"

namespace game::NetMsg::Competition {

// Members come and go, choose their side and get ready. All are known by their team ids.

class CompetitionJoin : public NetMsgBase {
public:
    class Result;

    int32_t serverIndex = 0; // the game server of the room
    uint64_t roomId = 0;
    Text password; // empty with an invitation

    void doSync(ISynchronizer& s) override {
        s.sync("serverIndex", serverIndex);
        s.sync("roomId", roomId);
        s.sync("password", password);
    }
};

class CompetitionJoin::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    bool expired = false; // the room or the invitation is no longer valid

    void doSync(ISynchronizer& s) override { s.sync("expired", expired); }
};

class CompetitionInvite : public NetMsgBase {
public:
    class Notify;

    uint64_t targetId = 0;

    void doSync(ISynchronizer& s) override { s.sync("targetId", targetId); }
};

// To the invited character, who answers with CompetitionJoin or CompetitionLeave.
class CompetitionInvite::Notify : public NetMsgResult {
public:
    uint64_t fromTeamId = 0;
    Text fromName;
    uint64_t roomId = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("fromTeamId", fromTeamId);
        s.sync("fromName", fromName);
        s.sync("roomId", roomId);
    }
};

// A member changes its own entry.
class CompetitionChangeUserInfo : public NetMsgBase {
public:
    int32_t serverIndex = 0; // as in CompetitionJoin
    uint64_t roomId = 0;
    std::shared_ptr<UserInfo> userInfo;

    void doSync(ISynchronizer& s) override {
        s.sync("serverIndex", serverIndex);
        s.sync("roomId", roomId);
        s.sync("userInfo", userInfo);
    }
};

// Not sent: only its Notify is.
class CompetitionUserInfo {
public:
    class Notify;
};

class CompetitionUserInfo::Notify : public NetMsgResult {
public:
    std::shared_ptr<UserInfo> userInfo;
    bool isNewMaster = false; // this member leads the room from now on

    void doSync(ISynchronizer& s) override {
        s.sync("userInfo", userInfo);
        s.sync("isNewMaster", isNewMaster);
    }
};

GAME_ENUM(LeaveType, Leave, Ban)

// A member leaves, or the master removes one.
class CompetitionLeave : public NetMsgBase {
public:
    class Notify;

    uint64_t roomId = 0;
    uint64_t teamId = 0; // who leaves
    LeaveType leaveType = LeaveType::Leave;
    int32_t serverIndex = 0; // as in CompetitionJoin

    void doSync(ISynchronizer& s) override {
        s.sync("roomId", roomId);
        s.sync("teamId", teamId);
        s.syncenum("leaveType", leaveType);
        s.sync("serverIndex", serverIndex);
    }
};

class CompetitionLeave::Notify : public NetMsgResult {
public:
    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override { s.sync("teamId", teamId); }
};

// The master starts the match.
class CompetitionStart : public NetMsgBase {
public:
    class Notify;

    uint64_t roomId = 0;

    void doSync(ISynchronizer& s) override { s.sync("roomId", roomId); }
};

// To all members, and the reply to the master.
class CompetitionStart::Notify : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    BattleType battleType = BattleType::None;

    void doSync(ISynchronizer& s) override { s.syncenum("battleType", battleType); }
};

} // namespace game::NetMsg::Competition
