#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/friends/SocialGroupInfo.h"

namespace game::NetMsg {

// A friend has come online.
class SocialMemberEnterNotify : public NetMsgResult {
public:
    std::shared_ptr<SocialMember> member;

    void doSync(ISynchronizer& s) override { s.sync("member", member); }
};

class SocialMemberLeaveNotify : public NetMsgResult {
public:
    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override { s.sync("teamId", teamId); }
};

// A friend has gone to another field or battle.
class SocialMemberBattleStateNotify : public NetMsgResult {
public:
    std::shared_ptr<SocialMember> member;

    void doSync(ISynchronizer& s) override { s.sync("member", member); }
};

// The friends who are online.
class SocialMembers : public NetMsgBase {
public:
    class Result;
};

class SocialMembers::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<SocialGroupInfo> data;

    void doSync(ISynchronizer& s) override { s.sync("data", data); }
};

} // namespace game::NetMsg
