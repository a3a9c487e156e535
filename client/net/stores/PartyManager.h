#pragma once

#include <cstdint>

#include "client/net/Network.h"
#include "client/net/stores/IPartyWidget.h"
#include "messages/party/Party.h"

namespace game {

// The parties of the player's character: one in the fields, and one for a dungeon. Members are known by team
// id. Who is only invited has no state yet and is no member.
class PartyManager final : public Object, public Network::IReceiveFilter {
public:
    using PartyType = NetMsg::PartyType;
    using PartyMemberState = NetMsg::PartyMemberState;
    using Members = IPartyWidget::Members; // the master first; absent without a party

    static PartyManager& instance();
    static void init(); // hears of the parties from now on

    // --- The parties ---

    const Members& GetMembers(PartyType partyType) const;
    uint64_t fieldPartyId() const { return fieldPartyId_; } // 0 for none
    static bool isMember(uint64_t teamId) { return instance().IsMember(teamId); }
    bool IsMember(uint64_t teamId) const;
    bool IsInFieldParty() const { return !fieldPartyMembers_.empty(); }
    bool IsMaster() const; // the player, of the field party
    bool IsMaster(const NetMsg::PartyMember& member) const;
    std::shared_ptr<PartyMemberState> GetState(uint64_t entityId) const; // of the field party; or null
    // Whether the player may come to him by changing the channel: only fields have them.
    static bool channelsLeadTo(const PartyMemberState& member);
    // What it adds to the experience in the present battle.
    float getPartyExpBonus() const;

    // --- What the player asks for ---

    static void JoinParty(uint64_t partyId);
    static void LeaveParty(uint64_t partyId); // also declines an invitation
    void LeaveFieldParty();
    // Asks the player first.
    static void MoveToChannel(int32_t currentChannelNumber, int32_t newChannelNumber);

    // --- What the server says ---

    void SetMembers(uint64_t partyId, PartyType partyType, const Members& members);
    void SetMemberState(PartyType partyType, uint64_t teamId, std::shared_ptr<PartyMemberState> state);
    void RemovePartyMember(PartyType partyType, uint64_t teamId);
    void ClearFieldPartyMember() { fieldPartyMembers_ = {}; } // another character plays

    void OnDisconnected(GameClient& client, Network& network) override;

    static Event<> onPartyStateChanged; // either of them
    static Event<> fieldPartyEnded;     // for the player; not when only the connection has

private:
    Members& listOf(PartyType partyType);
    void follow(const Members& members) const;
    void leftFieldParty();
    void DoInvalidate();

    void onParty(const NetMsg::PartyStateNotify& party);
    void onMemberState(const NetMsg::PartyMemberStateNotify& member);
    void onMemberLeft(const NetMsg::PartyMemberLeaveNotify& left);
    void onInvited(const NetMsg::PartyInvite::Notify& notify);
    void onInviteCanceled(const NetMsg::PartyInviteCancel::Notify& canceled);
    void onInviteRefused(const NetMsg::PartyInviteRejectUser::Notify& refused);

    uint64_t fieldPartyId_ = 0; // 0 for none
    Members fieldPartyMembers_;
    Members dungeonPartyMembers_;
};

} // namespace game
