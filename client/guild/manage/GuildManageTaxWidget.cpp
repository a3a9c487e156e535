/*
 * Shares out guild funds, with the same amount for each picked member. The picked ids, the point
 * type and the amount per head are the page's state; the click handlers change them and
 * invalidate, and DoInvalidate() redraws both member lists, the sums and the button from them.
 * After a Yes, OnDistribute() starts DoDistribute(), a routine that pays one member at a time and
 * waits for each answer. A member who has been paid drops out of the selection, so what remains
 * picked is what is still open.
 */
#include "client/guild/manage/GuildManageTaxWidget.h"

#include <algorithm>
#include <array>
#include <optional>

#include "client/answers/Unanswered.h"
#include "client/guild/manage/GuildMemberList.h"
#include "client/guild/window/GuildPage.h"
#include "client/inventory/icons/TabMenuPointType.h"
#include "client/texts/StoreDescTool.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/UnderWay.h"
#include "client/ui/windows/Window.h"
#include "engine/loop/FrameLoop.h"
#include "messages/guildlife/GuildFunds.h"
#include "records/guild/GuildMemberInfo.h"

namespace game {

using NetMsg::GuildDistributeTax;

AUTHORED(GuildManageTaxWidget, WidgetBase, list, rows<GuildMemberItemWidget>(selectedGrid),
         rows<TabMenuPointType>(pointTypeGrid), crystalPerEach, crystalToDistribute, crystalOwned,
         crystalAfterDist, Btn_InputTax, Btn_Reset, Btn_Distribute, numpad, totalColor,
         totalColorInsufficient)

void GuildManageTaxWidget::onCreate() {
    // Qualified because the class has its own onClick(memberId), which would hide the free
    // function.
    game::onClick(Btn_InputTax, [this] { OnShowInputTax(); });
    game::onClick(Btn_Reset, [this] { OnReset(); });
    game::onClick(Btn_Distribute, [this] { OnDistribute(); });
}

void GuildManageTaxWidget::Show(bool show) {
    // Closed before the page appears, so a numpad left open on an earlier visit does not come back
    // with it.
    if (show) EngineHelper::setActive(numpad, false);
    WidgetBase::Show(show);
}

// --- Who gets what ---

std::vector<GuildManageTaxWidget::Member> GuildManageTaxWidget::selectedMembers() const {
    std::vector<Member> found;
    const auto guild = getParent<GuildPage>()->guild();
    for (const uint64_t id : selected_) {
        // An id whose member has left the guild is skipped, though it stays in selected_. The
        // result keeps the order of picking, which is also the order of payment.
        if (const Member member = guild ? guild->getMember(id) : nullptr) found.push_back(member);
    }
    return found;
}

int64_t GuildManageTaxWidget::owned() const {
    const auto guild = getParent<GuildPage>()->guild();
    return guild ? guild->info->GetPoint(selectedPointType_) : 0;
}

void GuildManageTaxWidget::onClick(uint64_t memberId) {
    // Toggles the member: erase() returns how many it removed, and 0 means he was not picked yet,
    // so he is added.
    if (std::erase(selected_, memberId) == 0) selected_.push_back(memberId);
    Invalidate();
}

void GuildManageTaxWidget::onClickPointType(RewardType type) {
    selectedPointType_ = type;
    // The amount was limited by the funds of the previous type, so it does not carry over.
    distribution_ = 0;
    Invalidate();
}

void GuildManageTaxWidget::OnShowInputTax() {
    // At least 1, so that the division below also works with nobody picked.
    const int64_t people = std::max<int64_t>(1, std::ssize(selectedMembers()));
    const auto confirmed = [this](int64_t amount) {
        distribution_ = amount;
        InvalidateNow();
    };
    // The limit per head is the funds divided by the people, rounded down: 1000 for 3 members
    // allows 333. Picking more members later does not lower an amount already entered;
    // DoInvalidate() checks the total again.
    numpad->Show({}, confirmed, 1, std::min(owned() / people, most));
}

void GuildManageTaxWidget::OnReset() {
    distribution_ = 0;
    selected_.clear();
    Invalidate();
}

// --- What is shown ---

void GuildManageTaxWidget::DoInvalidate() {
    const auto guild = getParent<GuildPage>()->guild();
    if (!guild) return;
    showMembers();
    constexpr std::array types{RewardType::Crystal, RewardType::Gold, RewardType::Topaz};
    pointTypeGrid->SetData<TabMenuPointType>(types, [this](RewardType type, TabMenuPointType& tab) {
        tab.Set(type, type == selectedPointType_, [this](RewardType chosen) { onClickPointType(chosen); });
    });
    showSums();
    // Each condition brings its own hint. The funds are compared with the whole total, not with
    // the amount per head.
    offer(Btn_Distribute, true, ButtonHandler::Checker(!paying_, hint("guildtax.underway")),
          need(!selectedMembers().empty(), "guildtax.selectmember"),
          need(guild->info->HasPoint(selectedPointType_, total()), "guildtax.insufficient"),
          need(distribution_ > 0, "guildtax.inputtax"));
}

void GuildManageTaxWidget::showMembers() {
    // Shared by both lists, so a click on a member in either one picks or drops him.
    const auto prepare = [this](GuildMemberItemWidget& row) {
        row.AddClickEvent([this](const Member& member) { onClick(member->teamId); });
    };
    // Relies on DoInvalidate() having checked that there is a guild.
    list->Set(GuildMemberSort::membersOf(*getParent<GuildPage>()->guild(), false), prepare, false);
    selectedGrid->SetData<GuildMemberItemWidget>(selectedMembers(),
                                                 [=](const Member& member, GuildMemberItemWidget& row) {
                                                     prepare(row);
                                                     row.Set(member, false);
                                                 });
}

void GuildManageTaxWidget::showSums() {
    // May be negative: with 1000 owned and 1200 to hand out it is -200, which switches the total's
    // colour, while the remainder is shown as 0.
    const int64_t left = owned() - total();
    GUIHelper::setLong(crystalPerEach, distribution_, true);
    GUIHelper::setLong(crystalToDistribute, total(), true);
    crystalToDistribute->color = left >= 0 ? totalColor : totalColorInsufficient;
    GUIHelper::setLong(crystalOwned, owned(), true);
    GUIHelper::setLong(crystalAfterDist, std::max<int64_t>(left, 0), true);
}

// --- Handing it out ---

void GuildManageTaxWidget::OnDistribute() {
    const auto answered = [self = Ref(this)](MessageWindowResultType answer) {
        // paying_ is tested again here, as a payment may have begun while the question was open.
        if (!self || self->paying_ || answer != MessageWindowResultType::Yes) return;
        if (mustWait<GuildDistributeTax>()) return; // who is still picked may have his share
        self->paying_ = self->startForLife(self->DoDistribute());
        self->Invalidate();
    };
    MessageWindow::ShowYesNo(
        "guildtax.confirmdistribute", answered,
        {GUIHelper::buildInt(std::ssize(selectedMembers()), true), GUIHelper::buildInt(total(), true),
         StoreDescTool::BuildPointName(selectedPointType_)});
}

// Pays the selected members one after the other. The first failure ends it: this member and those after him
// stay selected.
Routine GuildManageTaxWidget::DoDistribute() {
    constexpr double longestWait = 10; // seconds, for each of them
    // Held as a local, so the lock lasts until the routine ends, also when the loop breaks off.
    const auto lock = LockUI::Lock(longestWait, true);
    // Type and amount are set once before the first wait, so changes on the page during the run do
    // not affect the payments.
    GuildDistributeTax request;
    request.pointType = selectedPointType_;
    request.distribution = static_cast<int32_t>(distribution_);
    // Loops over a copy of the selection, so the paid handler may erase from selected_ while the
    // loop is running.
    for (const Member& member : selectedMembers()) {
        request.memberid = member->teamId;
        // Shared with the handlers because an answer may come after the routine has stopped
        // waiting. Empty means no answer yet.
        const auto answer = std::make_shared<std::optional<bool>>(); // paid or refused
        // The paid handler holds a copy, so the mark can outlast this routine's own wait.
        const UnderWay<GuildDistributeTax> mark;                     // there is no end to the wait
        // Also unselects him when the answer comes late, so that he is not paid twice.
        const auto paid = [answer, mark, self = Ref(this)](const GuildDistributeTax::Result& reply) {
            *answer = true;
            if (!self) return;
            std::erase(self->selected_, reply.memberid);
            self->Invalidate();
        };
        const auto failed = [answer, name = member->GetName()](const ReqError& error) {
            *answer = false;
            tellsIfLost(Toast::KeyWithParam("guildtax.lost", {name}))(error);
        };
        NetMsgExtension::Request(request, NetMsgExtension::OnResult<GuildDistributeTax>(paid), failed);
        // The time limit is counted anew for every member: sent at 100, the wait ends at 110, or
        // at 103 if the answer comes then.
        const double end = FrameLoop::time() + longestWait;
        co_await until([=] { return *answer || FrameLoop::time() >= end; });
        if (answer->value_or(false)) continue;
        // Tests whether there is an answer at all, not its value. A refusal holds false and shows
        // no toast here, since the failed handler has dealt with it; only a timeout does.
        if (!*answer) Toast::ShowMsg(hint("guildtax.unanswered"));
        break;
    }
    Invalidate();
}

} // namespace game
