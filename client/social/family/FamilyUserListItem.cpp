/*
 * Shows one row that holds either a relative or a request, and sends the player's answers to it.
 * Both Set methods store one source, drop the other, clear the row with reset() and let
 * showMember(), showProposal() or showAdoption() switch on what fits the state. The clicks bound
 * in onCreate() read the stored source when they happen. Nothing here changes FamilyList: an
 * answer goes to the server, and the row looks different after the next Set().
 */
#include "client/social/family/FamilyUserListItem.h"

#include "client/net/TellOnce.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/FamilyList.h"
#include "client/social/family/ProposeResponseWidget.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "core/log/Logger.h"
#include "messages/family/FamilyAdoptions.h"
#include "messages/family/FamilyProposals.h"

namespace game {

AUTHORED(FamilyUserListItem, Component, avatar, avatar02, Txt_roleValue, Txt_status, Txt_remain, ringIcon,
         recievedImage, Btn_propose, Btn_proposeCancel, Btn_child_accept, Btn_child_reject, Btn_spouse_accept,
         Btn_spouse_reject, Btn_spouse_reject02, Btn_delete_child_request, Btn_delete_child_cancel,
         Btn_delete_child_refuse, Btn_delete_child_agree)

using namespace NetMsg;

// Session and list are dereferenced untested, so a row may be filled or tapped only while a
// session runs.
static const FamilyList& family() {
    return *Session::instance()->familyList;
}
static bool isHead() {
    return family().IsHeadOfFamily(Session::teamId());
}

// --- Whom it shows ---

uint64_t FamilyUserListItem::teamId() const {
    if (memberInfo_) return memberInfo_->memberId;
    return request_ ? request_->GetOppositeTeamId(Session::teamId()) : 0;
}

// The order matters: reset() hands teamId() to the avatar, so the new source has to be stored and
// the old one dropped before it, or the row would show the previous face.
void FamilyUserListItem::Set(std::shared_ptr<FamilyMemberInfo> member) {
    memberInfo_ = std::move(member);
    request_ = nullptr;
    reset();
    showMember();
}
// The request must not be null, since its kind is read right away to choose between marriage and
// adoption.
void FamilyUserListItem::Set(std::shared_ptr<FamilySchema> request) {
    request_ = std::move(request);
    memberInfo_ = nullptr;
    reset();
    request_->IsCouple() ? showProposal() : showAdoption();
}

// Switches off what a show method may have switched on for the row's previous content. Those
// methods rely on it, so a new button or picture has to be added here too.
void FamilyUserListItem::reset() {
    for (Button* const each :
         {Btn_propose.get(), Btn_proposeCancel.get(), Btn_child_accept.get(), Btn_child_reject.get(),
          Btn_spouse_accept.get(), Btn_spouse_reject.get(), Btn_spouse_reject02.get(),
          Btn_delete_child_request.get(), Btn_delete_child_cancel.get(), Btn_delete_child_refuse.get(),
          Btn_delete_child_agree.get()}) {
        each->object()->setActive(false);
    }
    recievedImage->setActive(false);
    ringIcon->object()->setActive(false);
    avatar02->object()->setActive(false);
    UITimeUpdater::Clear(Txt_remain);
    Txt_remain->setText("");
    Txt_status->setText("");
    Txt_roleValue->setText("");
    avatar->Set(teamId(), {}, true);
}

void FamilyUserListItem::showRole(const std::string& key) {
    Txt_roleValue->setText(textOf("chatwindow", key));
}
void FamilyUserListItem::showStatus(const std::string& key) {
    Txt_status->setText(textOf("chatwindow", "status." + key));
}

void FamilyUserListItem::showMember() {
    showRole(toText(family().GetRelationType(teamId(), Session::teamId())));
    // Removal is offered for the player's own child alone; for other relatives the role is the
    // whole text.
    if (!family().IsMyChild(teamId())) return;
    const FamilyState state = memberInfo_->state;
    // Comes before the next return because an accepted child still needs the button that asks for
    // removal.
    offerRemoval(state);
    if (state == FamilyState::ACCEPTED) return;
    const bool isOwn = FamilySchema::IsRequestedBy(state, isHead());
    showStatus(isOwn ? "deletechild.waiting" : "deletechild.received");
}

// Shared by member rows and by adoption requests under removal. Without a pending removal there is
// the request button; with one, the side that asked can cancel, and the other side can agree or
// refuse.
void FamilyUserListItem::offerRemoval(FamilyState state) {
    const bool isAsked =
        state == FamilyState::DELETE_CHILD_REQUEST_HEAD || state == FamilyState::DELETE_CHILD_REQUEST_SPOUSE;
    const bool isOwn = FamilySchema::IsRequestedBy(state, isHead());
    Btn_delete_child_request->object()->setActive(!isAsked);
    Btn_delete_child_cancel->object()->setActive(isAsked && isOwn);
    Btn_delete_child_agree->object()->setActive(isAsked && !isOwn);
    Btn_delete_child_refuse->object()->setActive(isAsked && !isOwn);
}

void FamilyUserListItem::showProposal() {
    const bool isOwn = request_->char_nid == Session::teamId();
    showStatus(isOwn ? "propose.waiting" : "propose.received");
    constexpr uint32_t daysToAnswer = 7;
    const uint32_t end = request_->last_update_time + daysToAnswer * TimeUtil::Const_SecPerDay;
    UITimeUpdater::SetRemainTime(Txt_remain, end, true, false);
    // Status and remaining time are already set, so an answered proposal keeps them but gets no
    // role, ring or buttons.
    if (!request_->IsPropose()) return; // it is answered
    showRole(isOwn ? toText(request_->memberType)
                   : std::string(FamilyMemberTypeUtil::GetOppositionRequestType(request_->memberType)));
    Btn_propose->object()->setActive(!isOwn);
    Btn_proposeCancel->object()->setActive(!isOwn);
    recievedImage->setActive(!isOwn);
    const int32_t ring = request_->wedding_ring_item_type;
    ringIcon->object()->setActive(ring != 0);
    if (ring != 0) ringIcon->Set(ItemType{ring}, 1, false);
}

void FamilyUserListItem::showAdoption() {
    using enum FamilyState;
    const FamilyState state = request_->state;
    const bool isRemoval = state == DELETE_CHILD_REQUEST_HEAD || state == DELETE_CHILD_REQUEST_SPOUSE;
    // REQUESTED is the stage at which the child answers; an open request in another state still
    // waits for one of the two parents.
    const bool isAgreed = state == REQUESTED, isOpen = !isRemoval && state != ACCEPTED;
    const bool isOurs = request_->char_nid == family().MyFamilyId();
    const bool isOwn = FamilySchema::IsRequestedBy(state, isHead());
    if (isAgreed) {
        showStatus(isOurs ? "adopt.child.waiting" : "adopt.child.received");
    } else {
        showStatus(isOwn ? "adopt.spouse.waiting" : "adopt.spouse.received");
    }
    // The player is the child here. He sees the second parent early, but gets his buttons once the
    // state is REQUESTED.
    if (isOpen && request_->family_nid == Session::teamId()) {
        Btn_child_accept->object()->setActive(isAgreed);
        Btn_child_reject->object()->setActive(isAgreed);
        recievedImage->setActive(true);
        avatar02->object()->setActive(true);
        avatar02->Set(request_->spouseId, {}, true);
    } else if (isOurs && isRemoval) {
        offerRemoval(state);
    } else if (isOurs && isOpen && !isAgreed) {
        Btn_spouse_reject->object()->setActive(isOwn);
        Btn_spouse_accept->object()->setActive(!isOwn);
        Btn_spouse_reject02->object()->setActive(!isOwn);
        recievedImage->setActive(!isOwn);
    }
}

// --- What he answers. The lists change when the server says so ---

template <class Message>
void FamilyUserListItem::send(uint64_t Message::*who, uint64_t id) {
    if (teamId() == 0) return;
    Message message;
    message.*who = id;
    tellOnce(message);
}
template <class Message>
void FamilyUserListItem::answer(uint64_t Message::*who, uint64_t id, bool accepted) {
    if (teamId() == 0) return;
    Message message;
    message.*who = id;
    message.accepted = accepted;
    tellOnce(message);
}

void FamilyUserListItem::onCreate() {
    onClick(Btn_propose, [this] { answerProposal(); });
    onClick(Btn_proposeCancel, [this] { refuse(); });
    onClick(Btn_child_accept, [this] { answerAdoption(); });
    onClick(Btn_child_reject, [this] { refuse(); });
    // teamId() is evaluated at the tap, not here: the buttons are bound once, while Set() may give
    // the row somebody else later.
    const auto toSpouse = [this](bool accepted) {
        return [=, this] { answer(&FamilyAdoptAnswerToSpouse::targetId, teamId(), accepted); };
    };
    onClick(Btn_spouse_accept, toSpouse(true));
    onClick(Btn_spouse_reject, toSpouse(false));
    onClick(Btn_spouse_reject02, toSpouse(false));
    onClick(Btn_delete_child_request,
            [this] { send(&FamilyDeleteChildRequestToSpouse::targetId, teamId()); });
    const auto aboutChild = [this](bool accepted) {
        return [=, this] { answer(&FamilyDeleteChildAnswerToSpouse::targetId, teamId(), accepted); };
    };
    onClick(Btn_delete_child_agree, aboutChild(true));
    // Taking back one's own request and refusing the other's are the same message with accepted
    // false.
    onClick(Btn_delete_child_cancel, aboutChild(false));
    onClick(Btn_delete_child_refuse, aboutChild(false));
}

void FamilyUserListItem::answerProposal() {
    if (family().isMarried(teamId())) return;
    // The id is copied because the name may arrive after the row was set to somebody else. The
    // final true makes Show() open the popup even if the player's options keep proposal popups
    // away.
    AvatarManager::withName(teamId(), this, [id = teamId()](const Text& name) {
        ProposeResponseWidget::Show(ProposeResponseWidget::WindowType::Arrived, name, id, {}, true);
    });
}
void FamilyUserListItem::answerAdoption() {
    AvatarManager::withName(teamId(), this, [id = teamId()](const Text& name) {
        ProposeResponseWidget::Show(ProposeResponseWidget::WindowType::ArrivedAdopt, name, id);
    });
}

void FamilyUserListItem::refuse() {
    // The stored request may have left the list in the meantime, and then no answer is sent. Rows
    // with a member end here too, as they hold no request.
    if (!request_ || !family().FindRequest(request_->char_nid, request_->family_nid))
        return Logger::Debug("not found request");
    // char_nid names the asking side in both messages: the proposer for a marriage, the family for
    // an adoption.
    request_->IsCouple() ? answer(&FamilyProposeAnswer::proposerId, request_->char_nid, false)
                         : answer(&FamilyAdoptAnswerToParent::familyId, request_->char_nid, false);
}

} // namespace game
