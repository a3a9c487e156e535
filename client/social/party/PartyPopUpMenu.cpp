/*
 * Shows what the player can do with one party member and carries out his choice. Show keeps the
 * member's id and a copy of his state, decides which buttons appear, and must come before a tap,
 * since the handlers read both. Leaving, handing over the lead and banning go through confirm,
 * which acts on a Yes alone; following starts at once.
 */
#include "client/social/party/PartyPopUpMenu.h"

#include "client/battle/control/HeroController.h"
#include "client/battle/control/MoveBehaviours.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/stores/PartyManager.h"
#include "client/social/party/PartyMemberWidget.h"
#include "client/social/users/AskAboutPlayer.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"

namespace game {

AUTHORED(PartyPopUpMenu, Component, avatar, buffCnt, debuffCnt, expPenalty, Btn_Ban, Btn_SetMaster, Btn_Leave,
         Btn_Follow, Btn_Close)

template <class Message>
static void decide(uint64_t teamId) {
    Message request;
    request.teamId = teamId;
    NetMsgExtension::Request(request);
}

void PartyPopUpMenu::onCreate() {
    onClick(Btn_Close, [this] { Close(); });
    InnerPanel::on(this, [this] { Close(); });
    onClick(Btn_Follow, [this] { OnFollow(); });
    onClick(Btn_Leave, [this] { OnLeave(); });
    onClick(Btn_SetMaster, [this] { OnSetMaster(); });
    onClick(Btn_Ban, [this] { OnBan(); });
}

void PartyPopUpMenu::OnLeave() {
    confirm("party.leave", [](uint64_t) { PartyManager::instance().LeaveFieldParty(); });
}
void PartyPopUpMenu::OnSetMaster() {
    confirm("party.setmaster", decide<NetMsg::PartySetMaster>);
}
void PartyPopUpMenu::OnBan() {
    confirm("party.ban", decide<NetMsg::PartyBan>);
}

void PartyPopUpMenu::confirm(const char* question, std::function<void(uint64_t)> action) {
    // The id is copied, so the answer applies to the member asked about even if the menu has been
    // shown for another since. The menu itself may be gone by then, hence the test of self.
    askAboutPlayer(question, teamId, [self = Ref(this), id = teamId, action](auto answer) {
        if (answer == MessageWindowResultType::Yes) action(id);
        if (self) self->Close();
    });
}

void PartyPopUpMenu::Show(uint64_t newTeamId, const NetMsg::PartyMemberState& newState, bool isMaster,
                          bool isFieldParty) {
    object()->setActive(true);
    teamId = newTeamId;
    state_ = newState;
    avatar->Set(teamId);
    GUIHelper::setInt(buffCnt, state_.buffs);
    GUIHelper::setInt(debuffCnt, state_.debuffs);
    GUIHelper::setPercent(expPenalty, PartyMemberWidget::expRate(state_.level), 0);
    const bool isMe = teamId == Session::teamId();
    // In a field party the master sees Ban, SetMaster and Follow for another member, but just
    // Leave for himself. In a dungeon party Follow is the one action left, and not for himself.
    Btn_Ban->object()->setActive(isFieldParty && isMaster && !isMe);
    Btn_SetMaster->object()->setActive(isFieldParty && isMaster && !isMe);
    Btn_Leave->object()->setActive(isFieldParty && isMe);
    Btn_Follow->object()->setActive(!isMe);
}

// Follows the member. If he is in another channel, or in another battle of the same field, the way leads over
// the channels.
void PartyPopUpMenu::OnFollow() const {
    const int32_t channel = IMainUI::instance ? IMainUI::instance->ChannelNumber() : -1;
    // A member whom the channels do not lead to counts as in the channel, so a differing number
    // alone sends nobody there.
    const bool isInChannel = channel == state_.channelNumber || !PartyManager::channelsLeadTo(state_);
    const bool isInField = state_.fieldId == CurrentBattle::getFieldId();
    // From channel 2 to a member in 5 whom the channels lead to, the player changes channel. With
    // equal numbers he still does so if the field is the same but the battle is not.
    if (!isInChannel || (isInField && !PartyMemberWidget::isHere(state_))) {
        return PartyManager::MoveToChannel(channel, state_.channelNumber);
    }
    constexpr float distance = 3;
    HeroController* const hero = HeroController::current();
    // The hero may be absent, and then the tap does nothing.
    if (hero) hero->Behave(std::make_shared<FollowBehaviour>(teamId, distance, nullptr, nullptr));
}

} // namespace game
