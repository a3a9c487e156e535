/*
 * Shows another player's record and offers what can be done with him. DoInvalidate takes the
 * record from the window's parameter, fills the two panels when it is a new one, and works out the
 * buttons afresh on each call, also after changes to friends, family or party. The handlers read
 * info_, so they depend on DoInvalidate having found a record first.
 */
#include "client/social/people/OtherChrInfoWindow.h"

#include "client/net/stores/FamilyList.h"
#include "client/net/stores/FriendList.h"
#include "client/net/stores/PartyManager.h"
#include "client/social/cards/LicenseWidget.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/family/FamilyOffers.h"
#include "client/social/people/OtherChrInfoDetailPanel.h"
#include "client/social/reports/BadUserReportUI.h"
#include "client/social/users/BlockUser.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/Window.h"
#include "engine/loop/FrameLoop.h"
#include "messages/friends/Friends.h"
#include "messages/party/PartyInvitations.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/team/DetailTeamInfo.h"

namespace game {

using namespace NetMsg;

AUTHORED(OtherChrInfoLicensePanel, WidgetBase, license)
AUTHORED(OtherChrInfoWindow, WidgetWindow, Panel_detail, Panel_license, Btn_InviteToParty, Btn_AddFriend,
         Btn_Whisper, Btn_Block, Btn_Unblock, Btn_ReportBadUser, optional(Btn_Propose), optional(Btn_Adopt),
         Btn_Close)

void OtherChrInfoLicensePanel::Set(const DetailTeamInfo& info) {
    license->Set(std::make_shared<AvatarGuildSchema>(info, nullptr), info.license);
}

void OtherChrInfoWindow::onCreate() {
    for (Event<>* const each :
         {&FriendList::changed, &FamilyList::changed, &PartyManager::onPartyStateChanged})
        listen(*each, [this] { Invalidate(); });
    onClick(Btn_Close, [this] { Close(); });
    onClick(Btn_InviteToParty, [this] { OnInviteToParty(); });
    onClick(Btn_AddFriend, [this] { OnAddFriend(); });
    onClick(Btn_Whisper, [this] { onWhisper(); });
    onClick(Btn_Block, [this] {
        BlockUser(info_->teamId, info_->teamName(), [self = Ref(this)] {
            // Blocking waits for the player's answer, and the window may be gone by then. The
            // redraw swaps Btn_Block for Btn_Unblock.
            if (self) self->Invalidate();
        });
    });
    onClick(Btn_Unblock, [this] { onUnblock(); });
    onClick(Btn_ReportBadUser, [this] { onReportBadUser(); });
    onClick(Btn_Propose, [this] {
        // The window closes if the offer goes ahead and otherwise stays open.
        if (FamilyOffers::propose(info_->teamId, info_->teamName())) Close();
    });
    onClick(Btn_Adopt, [this] {
        if (FamilyOffers::adopt(info_->teamId, info_->teamName())) Close();
    });
}

void OtherChrInfoWindow::Show(bool show) {
    info_ = nullptr; // whoever it is, he is shown anew
    WidgetWindow::Show(show);
}

void OtherChrInfoWindow::DoInvalidate() {
    const auto record = getParam<std::shared_ptr<DetailTeamInfo>>();
    if (!record) return;
    // Pointers are compared, not ids: a fresh record of the same player fills the panels again,
    // while a mere change in friends or party leaves them, and the open tab, alone. Show clears
    // info_, so even the same record counts as new after reopening.
    if (record != info_) {
        info_ = record;
        Panel_detail->Set(info_);
        Panel_license->Set(*info_);
    }
    const uint64_t id = info_->teamId;
    const bool isOther = id != Session::teamId(), isBlocked = mine().blockUserInfo.isBlock(id);
    const PartyManager& party = PartyManager::instance();
    // Each need pairs a condition that must hold with the key of the text for when it does not.
    offer(Btn_InviteToParty, true, need(isOther, "partyinvite.me"),
          need(!party.IsMember(id), "partyinvite.partymember"),
          need(party.IsMaster(), "partyinvite.masteronly"));
    GUIHelper::SetInteractable(Btn_AddFriend,
                               isOther && !isBlocked && Session::instance()->friendList->isUnknown(id));
    GUIHelper::SetInteractable(Btn_Whisper, isOther && !isBlocked);
    // Exactly one of Block and Unblock is visible at a time. On the player's own card it is there
    // but cannot be pressed.
    GUIHelper::SetActiveAndInteractable(Btn_Block, !isBlocked, isOther);
    GUIHelper::SetActiveAndInteractable(Btn_Unblock, isBlocked, isOther);
    GUIHelper::SetInteractable(Btn_ReportBadUser, !BadUserReportUI::IsMyUserInfo(info_->teamName(), id));
    offerFamily(isOther, isBlocked);
}

void OtherChrInfoWindow::offerFamily(bool isOther, bool isBlocked) {
    const bool isOpen = !ContentLocks::get().isLock(ContentLockType::Family, false);
    const FamilyList& family = *Session::instance()->familyList;
    const uint64_t id = info_->teamId;
    const auto spouse = family.GetSpouse(Session::teamId());
    // The player may be unmarried, so spouse is tested before its id is read.
    const bool isChild = family.IsMyChild(id), isSpouse = spouse && spouse->memberId == id;
    const auto& status = *info_->avataFamilyStatus;
    const ButtonHandler::Checker isHeard(!isBlocked); // the player knows why
    // The particular cases, child and spouse, stand ahead of the general IsFamily, each with a
    // text of its own.
    offer(Btn_Propose, isOpen, isHeard, need(isOther, "cant.propose.tome"),
          need(!isChild, "cant.propose.tochild"), need(!family.IsGetPropose(id), "cant.propose.sent"),
          need(!family.IsSendPropose(id), "cant.propose.proposed"), need(!isSpouse, "cant.propose.tospouse"),
          need(!spouse, "cant.propose.married"),
          need(status.WeddingRingItemType == 0, "cant.propose.targetmarried"),
          need(!family.IsFamily(id), "cant.propose.targetfamily"),
          need(status.isProposeRequestPossible, "cant.propose.requestavailable"));
    // Adopting needs a spouse where proposing forbids one, so the conditions of both buttons can
    // never hold together.
    offer(Btn_Adopt, isOpen, isHeard, need(isOther, "cant.adopt.tome"), need(!isChild, "cant.adopt.tochild"),
          need(!family.IsSendPropose(id), "cant.adopt.proposed"), need(!isSpouse, "cant.adopt.tospouse"),
          need(spouse != nullptr, "cant.adopt.nomarried"),
          need(!family.IsFamily(id), "cant.adopt.targetfamily"),
          need(status.isAdoptRequestPossible, "cant.adopt.targethaveparents"));
}

// --- What the player does with him ---

void OtherChrInfoWindow::OnInviteToParty() {
    PartyInvite request;
    request.targetId = info_->teamId;
    NetMsgExtension::Request(request);
    Toast::ShowMsg(hint("partyinvite.sent"));
}

void OtherChrInfoWindow::OnAddFriend() {
    FriendListAddRequest request;
    request.friendId = info_->teamId;
    NetMsgExtension::Request(request);
    Close();
}

void OtherChrInfoWindow::onWhisper() {
    // Keeps the record alive through the next calls: opening the main menu may hide this window,
    // and Show would then reset info_.
    const auto info = info_;
    IMainUI::instance->openMainMenu(); // they talk over the battle, not over another window
    ChatWindow::Show(info->teamId, info->teamName());
    Close();
}

void OtherChrInfoWindow::BlockUser(uint64_t teamId, const Text& teamName, std::function<void()> onBlocked) {
    // The qualifier is needed: unqualified, the name would find this very method, which would call
    // itself without end.
    game::BlockUser(teamId, teamName, std::move(onBlocked));
}

void OtherChrInfoWindow::onUnblock() {
    BlockUserRemove request;
    request.teamId = info_->teamId;
    // The redraw waits for the reply, as the block list decides which of the two buttons is
    // visible.
    ask(this, request, [this](const BlockUserRemove::Result&) { Invalidate(); });
}

void OtherChrInfoWindow::onReportBadUser() {
    constexpr double patience = 30; // seconds
    // Holds back a second report while one is open, but not forever. Begun at second 100, it bars
    // another until 130; from then on a new one may start even if the first never reported its
    // end.
    if (reportingBadUser_ && FrameLoop::realTime() < reportedTime_ + patience) return;
    reportingBadUser_ = true;
    reportedTime_ = FrameLoop::realTime();
    const auto ended = [self = Ref(this)] {
        if (self) self->reportingBadUser_ = false;
    };
    // The same callback is handed over twice, so either outcome lifts the bar. It may run after
    // the window is gone, hence the test of self.
    BadUserReportUI::Show(info_->teamName(), info_->teamId, ended, ended);
}

} // namespace game
