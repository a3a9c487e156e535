#pragma once

#include "client/ui/windows/Parts.h"
#include "messages/party/PartyMemberState.h"

namespace game {

class AvatarWidget;

// What the player can do with a member of his party.
class PartyPopUpMenu : public Component {
public:
    Ref<AvatarWidget> avatar;
    Ref<Label> buffCnt, debuffCnt, expPenalty;
    Ref<Button> Btn_Ban, Btn_SetMaster, Btn_Leave, Btn_Follow, Btn_Close;

    // isMaster: the player is.
    void Show(uint64_t newTeamId, const NetMsg::PartyMemberState& newState, bool isMaster, bool isFieldParty);
    void Close() { object()->setActive(false); }
    void OnFollow() const;
    void OnLeave(); // these three ask first
    void OnSetMaster();
    void OnBan();

    uint64_t teamId = 0; // whom it is about

    void onCreate() override;
    COMPONENT

private:
    // Asks the player first. It closes with his answer.
    void confirm(const char* question, std::function<void(uint64_t teamId)> action);

    NetMsg::PartyMemberState state_;
};

} // namespace game
