/*
 * Messages to create, join, leave and lead a party, and notices that tell clients how it stands.
 * PartyStateNotify describes a whole party, while the member notices change or remove one member,
 * found by party type and team id. Most requests here have no Result of their own, so their effect
 * has to be learned from such notices.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/party/PartyMemberState.h"

namespace game::NetMsg {

// Members are named by their team ids.

class PartyStateNotify : public NetMsgResult {
public:
    uint64_t partyId = 0;
    PartyType partyType = PartyType::Field;
    // No field names the master, only the order does: sorting this list would change who is taken
    // for the master.
    List<std::shared_ptr<PartyMember>> members; // the master first

    void doSync(ISynchronizer& s) override {
        s.sync("partyId", partyId);
        s.syncenum("partyType", partyType);
        s.sync("members", members);
    }
};

class PartyCreate : public NetMsgBase {
public:
    GAME_NESTED_ENUM(Option, AutoJoin, Public, Private)

    Option option = Option::AutoJoin;

    void doSync(ISynchronizer& s) override { s.syncenum("option", option); }
};

// Accepts an invitation.
class PartyJoin : public NetMsgBase {
public:
    class Result;

    uint64_t partyId = 0;

    void doSync(ISynchronizer& s) override { s.sync("partyId", partyId); }
};

class PartyJoin::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    bool expired = false; // it came too late

    void doSync(ISynchronizer& s) override { s.sync("expired", expired); }
};

// Also declines an invitation.
class PartyLeave : public NetMsgBase {
public:
    // Sent along because a player who declines an invitation is not a member of that party yet.
    uint64_t partyId = 0;

    void doSync(ISynchronizer& s) override { s.sync("partyId", partyId); }
};

// Carries no partyId, nor does PartySetMaster: the party has to be known from the sender.
class PartyBan : public NetMsgBase {
public:
    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override { s.sync("teamId", teamId); }
};

class PartySetMaster : public NetMsgBase {
public:
    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override { s.sync("teamId", teamId); }
};

class PartyMemberStateNotify : public NetMsgResult {
public:
    // Stands in for a party id, which this notice does not have.
    PartyType partyType = PartyType::Field;
    uint64_t teamId = 0;
    std::shared_ptr<PartyMemberState> state;

    void doSync(ISynchronizer& s) override {
        s.syncenum("partyType", partyType);
        s.sync("teamId", teamId);
        s.sync("state", state);
    }
};

class PartyMemberLeaveNotify : public NetMsgResult {
public:
    PartyType partyType = PartyType::Field;
    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override {
        s.syncenum("partyType", partyType);
        s.sync("teamId", teamId);
    }
};

// The client does not send it.
class PartyFollow : public NetMsgBase {
public:
    class Result;

    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override { s.sync("teamId", teamId); }
};

// Derives from NetMsgResult as the notices do, not from NetMsgResponse as PartyJoin::Result does,
// so it inherits no response constructors.
class PartyFollow::Result : public NetMsgResult {
public:
    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override { s.sync("teamId", teamId); }
};

// The hero has passed a trigger of the field.
class ActivateTrigger : public NetMsgBase {
public:
    class Notify;

    int32_t triggerIndex = 0;

    void doSync(ISynchronizer& s) override { s.sync("triggerIndex", triggerIndex); }
};

// All members let it happen.
class ActivateTrigger::Notify : public NetMsgResult {
public:
    // The request leaves this out, as its sender is known. If team 70 passes trigger 3, the
    // request holds 3 and the notice holds 70 and 3.
    uint64_t teamId = 0;
    int32_t triggerIndex = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("triggerIndex", triggerIndex);
    }
};

} // namespace game::NetMsg
