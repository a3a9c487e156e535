/*
 * Invitations to a party, their withdrawal and their refusal, each as a request with a nested
 * Notify for the other side. Inviting and cancelling name the invited player, while the notices to
 * that player name the party.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResult.h"

namespace game::NetMsg {

class PartyInvite : public NetMsgBase {
public:
    class Notify;

    uint64_t targetId = 0;

    void doSync(ISynchronizer& s) override { s.sync("targetId", targetId); }
};

class PartyInvite::Notify : public NetMsgResult {
public:
    // The invited player sends this id back, in PartyJoin to accept or in PartyLeave to decline.
    uint64_t partyId = 0;
    uint64_t invitor = 0;
    Text invitorName;
    int32_t invitationChannelNumber = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("partyId", partyId);
        s.sync("invitor", invitor);
        s.sync("invitorName", invitorName);
        s.sync("invitationChannelNumber", invitationChannelNumber);
    }
};

class PartyInviteCancel : public NetMsgBase {
public:
    class Notify;

    uint64_t targetId = 0;

    void doSync(ISynchronizer& s) override { s.sync("targetId", targetId); }
};

class PartyInviteCancel::Notify : public NetMsgResult {
public:
    // Matches the partyId of the earlier PartyInvite::Notify, which is how the client finds the
    // invitation to drop.
    uint64_t partyId = 0;

    void doSync(ISynchronizer& s) override { s.sync("partyId", partyId); }
};

// The client does not send it: see PartyLeave.
class PartyInviteRejectUser : public NetMsgBase {
public:
    class Notify;

    uint64_t partyId = 0;

    void doSync(ISynchronizer& s) override { s.sync("partyId", partyId); }
};

// Tells who has invited.
class PartyInviteRejectUser::Notify : public NetMsgResult {
public:
    bool byOption = false; // by the player's settings, not by hand
    // Only a name and no id, so it serves for display rather than for finding the player.
    Text targetName;

    void doSync(ISynchronizer& s) override {
        s.sync("byOption", byOption);
        s.sync("targetName", targetName);
    }
};

} // namespace game::NetMsg
