#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/social/FamilyMemberType.h"
#include "records/social/FamilySchema.h"

namespace game::NetMsg {

// Answers a proposal, its acceptance, and the wish to adopt.
class FamilyRequestResult : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    FamilyState familyState = FamilyState::REQUESTED; // that the request has come to
    bool isApproved = false;

    void doSync(ISynchronizer& s) override {
        s.syncenum("familyState", familyState);
        s.sync("isApproved", isApproved);
    }
};

class FamilyProposeRequest : public NetMsgBase {
public:
    using Result = FamilyRequestResult;

    uint64_t targetId = 0;
    int32_t ringType = 0;                                 // the wedding ring that he gives
    FamilyMemberType memberType = FamilyMemberType::NONE; // what he would be himself

    void doSync(ISynchronizer& s) override {
        s.sync("targetId", targetId);
        s.sync("ringType", ringType);
        s.syncenum("memberType", memberType);
    }
};

class FamilyProposeAnswer : public NetMsgBase {
public:
    using Result = FamilyRequestResult;

    uint64_t proposerId = 0;
    bool accepted = false;

    void doSync(ISynchronizer& s) override {
        s.sync("proposerId", proposerId);
        s.sync("accepted", accepted);
    }
};

// Tells who has proposed how it went.
class FamilyProposeNotify : public NetMsgResult {
public:
    GAME_NESTED_ENUM(MessageType, Unknown, Accept, Refuse, Timeout)

    MessageType messageType = MessageType::Unknown;
    Text name; // of the other

    void doSync(ISynchronizer& s) override {
        s.syncenum("messageType", messageType);
        s.sync("name", name);
    }
};

} // namespace game::NetMsg
