/*
 * Shows the popups about marriage and adoption, and sends the player's answer where one is asked
 * for. Show() stores type, name, id and callback in the window and calls set(), which activates
 * one of four panels and fills it. The accept and reject buttons end in answer(), which sends a
 * message for Arrived and ArrivedAdopt, closes the window and then runs the callback. The request
 * itself is not stored but looked up in FamilyList by request(), so it can be gone between showing
 * and answering.
 */
#include "client/social/family/ProposeResponseWidget.h"

#include <algorithm>

#include "client/net/session/FamilyMessages.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/FamilyList.h"
#include "client/platform/BatterySaver.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/family/FamilyTreeIcon.h"
#include "client/ui/messages/Unasked.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "data/social/FamilyTable.h"
#include "messages/family/FamilyAdoptions.h"
#include "messages/family/FamilyProposals.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

// The four panels share one type though they may differ in parts. A part used without a test has
// to exist in its panel: arrivedWidget, for example, needs txt_title and txt_message.
AUTHORED(ProposePanel, Component, optional(txt_title), optional(txt_message), optional(txt_message02),
         optional(txt_remaintime), optional(txt_weddingring_buff_val), optional(txt_spouse_buff_val),
         optional(ringIcon), optional(fatherIcon), optional(motherIcon), optional(btn_accept),
         optional(btn_reject), optional(btn_show_list), optional(btn_close))
AUTHORED(ProposeResponseWidget, PopupWindow, arrivedWidget, completeProposeWidget, successProposeWidget,
         arrivedFamilyAdoptWidget, noticeWidget)

namespace {

// FamilyUserListItem has its own 7 for the same countdown; change both, or list and popup show
// different ends.
constexpr uint32_t daysToAnswer = 7;

uint32_t endOf(const FamilySchema& request) {
    return request.last_update_time + daysToAnswer * TimeUtil::Const_SecPerDay;
}

} // namespace

void ProposalListener::onCreate() {
    listen(FamilyMessages::proposed, [](const Text& name, uint64_t teamId) {
        askWhenFree([=] {
            const Session* const session = Session::instance();
            // This may run later than the news came. The session may have ended or the request may
            // have gone by then, and in both cases nobody is asked.
            const bool isOpen = session && session->familyList->FindRequest(teamId, Session::teamId());
            if (isOpen) ProposeResponseWidget::Show(ProposeResponseWidget::WindowType::Arrived, name, teamId);
        });
    });
}

// --- Shown ---

ProposeResponseWidget* ProposeResponseWidget::Show(WindowType type, const Text& name, uint64_t teamId,
                                                   Callback responseCallback, bool isSystemClick) {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return nullptr;
    // Proposals that come by themselves respect the player's option; a tap in the list passes
    // isSystemClick and gets past it.
    if (type == WindowType::Arrived && !team->options.allowProposePopup && !isSystemClick) return nullptr;
    auto* const window = open("Ui/ProposeResponseWindow", wnd_);
    if (!window) return nullptr;
    // These are stored before set(), because panel() reads windowType_ and the show methods use
    // name and id.
    window->windowType_ = type;
    window->userName_ = name;
    window->proposerId_ = teamId;
    window->responseCallback_ = std::move(responseCallback);
    window->set();
    return window;
}

void ProposeResponseWidget::onCreate() {
    BatterySaver::hideWithGame(*this);
    for (const auto& each :
         {arrivedWidget, completeProposeWidget, successProposeWidget, arrivedFamilyAdoptWidget}) {
        onClick(each->btn_accept, [this] { answer(true); });
        onClick(each->btn_reject, [this] { answer(false); });
        onClick(each->btn_show_list,
                [this, each] { each == arrivedFamilyAdoptWidget ? ShowListAdopt() : ShowList(); });
        // Closing this way sends no answer and runs no callback, so the request stays open.
        onClick(each->btn_close, [] { CloseWnd(); });
    }
}

ProposePanel& ProposeResponseWidget::panel() const {
    using enum WindowType;
    switch (windowType_) {
        case Arrived:
            return *arrivedWidget;
        case Completed:
            return *completeProposeWidget;
        case Success:
            return *successProposeWidget;
        case ArrivedAdopt:
            break;
    }
    return *arrivedFamilyAdoptWidget;
}

void ProposeResponseWidget::set() {
    noticeWidget->object()->setActive(false);
    for (const auto& each :
         {arrivedWidget, completeProposeWidget, successProposeWidget, arrivedFamilyAdoptWidget}) {
        each->object()->setActive(each == &panel());
    }
    using enum WindowType;
    switch (windowType_) {
        case Arrived:
            return showProposal();
        case Completed:
            panel().txt_title->setText(textOf("proposewindow", "complete.name", {userName_}));
            return panel().txt_message->setText(textOf("proposewindow", "complete.msg", {userName_}));
        case Success:
            return showMarriage();
        case ArrivedAdopt:
            return showAdoption();
    }
}

// Null once the request has left the list. The asking side comes first and the player second.
std::shared_ptr<FamilySchema> ProposeResponseWidget::request() const {
    return Session::instance()->familyList->FindRequest(proposerId_, Session::teamId());
}

void ProposeResponseWidget::showRing(int32_t ring) {
    if (!EngineHelper::setActive(panel().ringIcon, ring != 0)) return;
    panel().ringIcon->Set(ItemType{ring}, 1, false);
}

void ProposeResponseWidget::showProposal() {
    panel().txt_title->setText(textOf("chatwindow", "ResponseWidget.Text_title", {userName_}));
    panel().txt_message->setText(textOf("chatwindow", "ResponseWidget.Text_message", {daysToAnswer}));
    // If the request is gone, the texts still appear, without a ring and with no countdown
    // started.
    const auto asked = request();
    showRing(asked ? asked->wedding_ring_item_type : 0);
    if (asked) UITimeUpdater::SetRemainTime(panel().txt_remaintime, endOf(*asked), false, false);
}

void ProposeResponseWidget::showMarriage() {
    using enum FamilyTreeIcon::RelationType;
    const auto& family = Data::LoadedTable<FamilyTable>();
    const auto give = [&](Label& label, int32_t row) {
        label.setText(FamilyTreeIcon::BuildFamilyBufText(family.Get(row)));
    };
    const int32_t ring = Session::instance()->familyList->GetWeddingRing();
    panel().txt_title->setText(textOf("proposewindow", "married", {userName_}));
    // A ring type that has no row in FamilyTable falls back to the row Ring.
    give(*panel().txt_weddingring_buff_val, family.Get(ring) ? ring : static_cast<int32_t>(Ring));
    give(*panel().txt_spouse_buff_val, static_cast<int32_t>(Spouse));
    showRing(ring);
}

void ProposeResponseWidget::showAdoption() {
    const auto asked = request();
    if (!asked) return;
    // The numbers are unsigned, so the comparison keeps a passed end at 0 instead of wrapping
    // round.
    const uint32_t now = TimeUtil::GetCurrentUSec(), end = endOf(*asked), left = end > now ? end - now : 0;
    const uint32_t days = left / TimeUtil::Const_SecPerDay;
    // With days of 86,400 seconds, 200,000 seconds left are 2 days, 7 hours and 33 minutes. The
    // minutes can be taken from left directly since a day is a whole number of hours.
    const uint32_t hours = left % TimeUtil::Const_SecPerDay / 3600, minutes = left % 3600 / 60;
    panel().txt_remaintime->setText(
        textOf("chatwindow", "responsewidget.remaintime", {days, hours, minutes}));
    panel().fatherIcon->Set(proposerId_);
    if (EngineHelper::setActive(panel().motherIcon, asked->spouseId != 0))
        panel().motherIcon->Set(asked->spouseId);
    panel().txt_message02->setText(textOf("family", "child.adopt.msg02", {days}));
    // The message waits for the spouse's card; without one the name stays empty.
    AvatarManager::once(asked->spouseId, this, [this](uint64_t, const AvatarManager::Card& spouse) {
        panel().txt_message->setText(textOf("family", "child.adopt.msg01",
                                            {userName_, spouse ? spouse->teamName : Text(), daysToAnswer}));
    });
}

// --- Answered ---

void ProposeResponseWidget::answer(bool accepted) {
    const bool isProposal = windowType_ == WindowType::Arrived;
    // Accepting a proposer who is married by now sends nothing and leaves the window open, while a
    // refusal still goes through.
    if (isProposal && accepted && Session::instance()->familyList->isMarried(proposerId_)) return;
    if (isProposal) answerProposal(accepted);
    if (windowType_ == WindowType::ArrivedAdopt) answerAdoption(accepted);
    const bool isQuestion = isProposal || windowType_ == WindowType::ArrivedAdopt;
    // The answer methods return silently when the request has gone, so this toast is what tells
    // the player that his acceptance came too late.
    if (isQuestion && accepted && !request())
        Toast::ShowMsg(hint(Toast::Key("errormsgs", "family.norequest")));
    // Copied before CloseWnd(), as the member may not outlive the window, and run last so the
    // callback finds the popup closed.
    const Callback callback = responseCallback_;
    CloseWnd();
    if (callback) callback(accepted);
}

void ProposeResponseWidget::answerProposal(bool accepted) {
    const auto asked = request();
    if (!asked) return;
    NetMsg::FamilyProposeAnswer request;
    request.proposerId = asked->char_nid;
    request.accepted = accepted;
    // answer() closes the window right after this, so the handlers hold copies and don't touch the
    // window. An error from the server leaves the list alone; on other failures the request is
    // dropped locally.
    const auto failed = [id = proposerId_](const ReqError& error) {
        if (error.serverError || !Session::instance()) return;
        Session::instance()->familyList->DeleteRequest(id, Session::teamId()); // news again once he is back
    };
    const auto answered = [=](const NetMsg::FamilyRequestResult&) {
        if (!accepted) return;
        PelandroMgr::EventCheck(PelandroMgr::AddEventType::FamilyMarried);
        WindowManager::Invalidate();
        if (IMainUI::instance) IMainUI::instance->InvalidateChatWindow();
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<NetMsg::FamilyProposeAnswer>(answered),
                             failed);
}

void ProposeResponseWidget::answerAdoption(bool accepted) {
    const auto asked = request();
    if (!asked) return;
    NetMsg::FamilyAdoptAnswerToParent request;
    request.familyId = asked->char_nid;
    request.accepted = accepted;
    // Sent without handlers; the event is noted at once, whereas a marriage waits for the server's
    // result.
    NetMsgExtension::Request(request);
    if (accepted) PelandroMgr::EventCheck(PelandroMgr::AddEventType::FamilyAdopt);
}

static void showRequests(UserListTab tab) {
    ProposeResponseWidget::CloseWnd();
    ChatWindow::Show(ChatWindow::MenuCategory::UserList, tab);
}
void ProposeResponseWidget::ShowList() {
    const bool isProposal = windowType_ == WindowType::Arrived || windowType_ == WindowType::Completed;
    // For Success the call does nothing and the window stays open, as that marriage is already
    // concluded.
    if (isProposal) showRequests(UserListTab::Propose);
}
void ProposeResponseWidget::ShowListAdopt() {
    showRequests(UserListTab::Child);
}

} // namespace game
