/*
 * Keeps the open party invitations, counts down their time and turns the player's choice into
 * JoinParty or LeaveParty. Everything works on invitInfos_: AddInvitationNotify appends to it,
 * onFrame drops what has run out, and Invalidate draws the rows in the same order and switches the
 * object off when none are left. Accepting, whether by a row or in the message window, ends in
 * OnAcceptedInvitation, which empties the list and declines the other parties.
 */
#include "client/social/party/PartyInviteListWidget.h"

#include <algorithm>

#include "client/net/stores/PartyManager.h"
#include "client/ui/messages/Unasked.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Attention.h"
#include "client/ui/windows/Window.h"
#include "engine/loop/FrameLoop.h"

namespace game {

AUTHORED(PartyInviteWidget, Component, playerName, btnAccept, lifeTimeImage)
AUTHORED(PartyInviteListWidget, Component, rows<PartyInviteWidget>(grid), btnAllCancel, optional(tmp_count),
         lifeTimeSeconds)

// --- One ---

void PartyInviteWidget::onCreate() {
    onClick(btnAccept, [this] { AcceptParty(); });
}

void PartyInviteWidget::Set(const InvitationInfo& info, float lifeTimeSeconds,
                            std::function<void(uint64_t)> onAcceptedInvitation) {
    GUIHelper::setFormat(playerName, "PartyInviteWidget", "playerName", info.notify.invitorName);
    partyId_ = info.notify.partyId;
    lifeTimeSeconds_ = lifeTimeSeconds;
    onAccepted_ = std::move(onAcceptedInvitation);
    showTime(info);
}

void PartyInviteWidget::showTime(const InvitationInfo& info) {
    // With 7.5 of 30 seconds left the image is filled to 0.25. The clamp keeps it within 0 and 1
    // if the time left is below zero or above the full span.
    lifeTimeImage->fill = std::clamp(info.lifeTimeSeconds / lifeTimeSeconds_, 0.0f, 1.0f);
}

void PartyInviteWidget::AcceptParty() {
    PartyManager::JoinParty(partyId_);
    // Joins first and then passes on its own id, by which the list knows the one party that it
    // must not decline.
    if (onAccepted_) onAccepted_(partyId_);
}

// --- All ---

void PartyInviteListWidget::onCreate() {
    onClick(btnAllCancel, [this] { CancelAll(); });
    listen(GameClient::connectionLost, [this] { // who still wants him asks again
        invitInfos_.clear();
        Invalidate();
    });
}

void PartyInviteListWidget::AddInvitationNotify(const NetMsg::PartyInvite::Notify& notify) {
    Attention::comesUp(*object());
    object()->setActive(true);
    // A party that is already in the list gets a second entry with its full time. That is why an
    // id may occur twice here, and why the code below tests isInvited before it declines a party
    // whose time is over.
    invitInfos_.push_back({notify, static_cast<float>(lifeTimeSeconds)});
    Invalidate();
    Toast::ShowMsg(hint(Toast::KeyWithParam("partyinvite.invited", {notify.invitorName})));
    startForLife(askAbove(notify));
}

bool PartyInviteListWidget::isInSight() const {
    return Pointer::reaches(*btnAllCancel->object());
}

Routine PartyInviteListWidget::askAbove(NetMsg::PartyInvite::Notify notify) {
    co_await nextFrame(); // then the list has its place
    if (isInSight()) co_return;
    // The question may come up much later, when the widget is gone, the invitation is over or the
    // list is uncovered. So the id and name are copied, and all three conditions are tested at
    // that moment.
    askWhenFree([self = Ref(this), id = notify.partyId, name = notify.invitorName] {
        const auto answered = [=](MessageWindowResultType answer) {
            if (self) self->answer(id, answer == MessageWindowResultType::Yes);
        };
        if (self && self->isInvited(id) && !self->isInSight()) // which it may be by now
            MessageWindow::ShowYesNo("partyinvite.confirm", answered, {name});
    });
}

// A yes joins even if the entry has run out while the question was open. A no counts only while
// the party is still in the list, so one that has already been declined is not declined again.
void PartyInviteListWidget::answer(uint64_t partyId, bool joins) {
    if (joins) {
        PartyManager::JoinParty(partyId); // which tells when it is too late
        OnAcceptedInvitation(partyId);
    } else if (isInvited(partyId)) {
        PartyManager::LeaveParty(partyId);
        // One LeaveParty is enough for the party, but each of its entries has to go.
        while (RemoveInvitationNotify(partyId)) {
        }
    }
}

bool PartyInviteListWidget::isInvited(uint64_t partyId) const {
    return std::ranges::any_of(invitInfos_, [=](const auto& each) { return each.notify.partyId == partyId; });
}

bool PartyInviteListWidget::RemoveInvitationNotify(uint64_t partyId) {
    const auto first = std::ranges::find(invitInfos_, partyId,
                                         [](const InvitationInfo& each) { return each.notify.partyId; });
    if (first == invitInfos_.end()) return false;
    invitInfos_.erase(first);
    Invalidate();
    return true;
}

void PartyInviteListWidget::CancelAll() {
    // With 0 as the accepted party no entry is spared, provided that no real party has the id 0.
    OnAcceptedInvitation(0);
}

void PartyInviteListWidget::OnAcceptedInvitation(uint64_t partyId) {
    // The list is emptied before the first LeaveParty, so whatever that call sets off already
    // finds it empty. All entries of the accepted party are skipped, not just the first.
    for (const InvitationInfo& each : std::exchange(invitInfos_, {})) {
        if (each.notify.partyId != partyId) PartyManager::LeaveParty(each.notify.partyId);
    }
    Invalidate();
}

void PartyInviteListWidget::ApplyInvitation(const InvitationInfo& info, PartyInviteWidget& row) {
    row.Set(info, static_cast<float>(lifeTimeSeconds),
            [this](uint64_t partyId) { OnAcceptedInvitation(partyId); });
}
void PartyInviteListWidget::Invalidate() {
    grid->SetData<PartyInviteWidget>(invitInfos_, [this](const InvitationInfo& each, PartyInviteWidget& row) {
        ApplyInvitation(each, row);
    });
    const std::size_t count = invitInfos_.size();
    GUIHelper::setText(tmp_count, count > 1 ? toText(count) : "");
    if (count == 0) object()->setActive(false);
}

void PartyInviteListWidget::onFrame() {
    std::vector<uint64_t> over;
    // The ids are only gathered here and declined after the erasing, so that isInvited sees just
    // what is left. If a party has one entry that runs out and another with 12 seconds to go, it
    // is not declined until the second is over as well.
    std::erase_if(invitInfos_, [&](InvitationInfo& each) {
        each.lifeTimeSeconds -= FrameLoop::deltaTime();
        if (each.lifeTimeSeconds <= 0) over.push_back(each.notify.partyId);
        return each.lifeTimeSeconds <= 0;
    });
    for (const uint64_t partyId : over) {
        if (!isInvited(partyId)) PartyManager::LeaveParty(partyId); // they may have asked him again
    }
    // After a removal row i no longer belongs to entry i, so the rows are filled anew. In other
    // frames the order holds and moving the time bars is enough.
    if (!over.empty()) return Invalidate();
    const auto& rows = grid->Objs();
    // There may be more row objects than entries or the reverse, hence the smaller count and the
    // test for active rows.
    for (std::size_t i = 0; i < std::min(rows.size(), invitInfos_.size()); ++i) {
        if (rows[i]->activeSelf()) rows[i]->get<PartyInviteWidget>()->showTime(invitInfos_[i]);
    }
}

} // namespace game
