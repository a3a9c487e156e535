#pragma once

#include <functional>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "messages/party/PartyInvitations.h"

namespace game {

// An invitation to a party, with the time that is left to accept it.
class PartyInviteWidget : public Component {
public:
    struct InvitationInfo {
        NetMsg::PartyInvite::Notify notify;
        float lifeTimeSeconds; // that are left
    };

    Ref<Label> playerName;
    Ref<Button> btnAccept;
    Ref<Image> lifeTimeImage;

    void Set(const InvitationInfo& info, float lifeTimeSeconds,
             std::function<void(uint64_t partyId)> onAcceptedInvitation);
    void showTime(const InvitationInfo& info);

    void onCreate() override;
    COMPONENT

private:
    void AcceptParty();

    uint64_t partyId_ = 0;
    float lifeTimeSeconds_ = 1; // of a new one
    std::function<void(uint64_t)> onAccepted_;
};

// The parties that others have invited the player to. He accepts one and so declines the others. What he does
// not answer in time is declined. While a window lies over them he is asked above it.
class PartyInviteListWidget : public Component {
public:
    using InvitationInfo = PartyInviteWidget::InvitationInfo;

    Ref<SmartGrid> grid;
    Ref<Button> btnAllCancel;
    Ref<Label> tmp_count; // how many there are, when there are several; or none
    int32_t lifeTimeSeconds = 30;

    void AddInvitationNotify(const NetMsg::PartyInvite::Notify& notify);
    // Removes the first one of that party, which may have asked him twice. False when there is none.
    bool RemoveInvitationNotify(uint64_t partyId);
    void CancelAll();
    const std::vector<InvitationInfo>& invitInfos() const { return invitInfos_; }

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void Invalidate();
    void ApplyInvitation(const InvitationInfo& info, PartyInviteWidget& row);
    void OnAcceptedInvitation(uint64_t partyId);
    bool isInvited(uint64_t partyId) const;
    bool isInSight() const; // nothing lies over it
    Routine askAbove(NetMsg::PartyInvite::Notify notify);
    void answer(uint64_t partyId, bool joins);

    std::vector<InvitationInfo> invitInfos_; // as they came
};

} // namespace game
