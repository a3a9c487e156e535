/*
 * Shows the number of deaths by other players, the times that follow from it and the paid way to
 * clear it. Everything is worked out anew from the session's team in DoInvalidate, which also
 * books the next refresh for the moment a time runs out. A reset goes from OnReset through a
 * question to the player to reset, and the server's answer is written to the session before the
 * widget is redrawn.
 */
#include "client/hud/menu/PkDeathWidget.h"

#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/ui/messages/PriceLabel.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "data/characters/PkDeathPenaltyTable.h"
#include "messages/character/Profile.h"

namespace game {

using NetMsg::ResetPkDeath;

AUTHORED(PkDeathWidget, WidgetBase, Btn_OpenDetail, mainCount, detailObj, deathCount, resetRemainTime,
         pkFieldPenaltyRemainTime, resetPrice, Btn_Reset)

void PkDeathWidget::onCreate() {
    GUIHelper::AddButtonHandler(Btn_OpenDetail, [this] { ToggleDesc(); });
    GUIHelper::AddButtonHandler(Btn_Reset, [this] { OnReset(); });
    listen(FieldBattleSceneParam::barredFromPk, [this] {
        // ToggleDesc would close details that are already open.
        if (!detailObj->activeSelf()) ToggleDesc();
    });
    InnerPanel::on(*detailObj, [this] { ToggleDesc(); });
    detailObj->setActive(false);
    Invalidate();
}

void PkDeathWidget::ToggleDesc() {
    detailObj->setActive(!detailObj->activeSelf());
    // DoInvalidate leaves closed details unfilled, so they must be brought up to date on opening.
    // With a count of 0 that refresh closes them again.
    if (detailObj->activeSelf()) InvalidateNow();
}

// Asked with the present time at each call, so the result should not be kept across a wait.
int32_t PkDeathWidget::count() {
    return mine().team.GetPkDeathCount(TimeUtil::GetCurrentUSec());
}
const PkDeathPenaltyData* PkDeathWidget::penalty() {
    return Data::LoadedTable<PkDeathPenaltyTable>().Find(count());
}

void PkDeathWidget::DoInvalidate() {
    if (!Session::getTeamInfo()) return;
    Btn_OpenDetail->object()->setActive(count() > 0);
    if (count() == 0) return detailObj->setActive(false);
    const float resetTime = Data::LoadedTable<PkDeathPenaltyTable>().PenaltyResetTime;
    const uint32_t resetAt = mine().team.pkDeathTime + static_cast<uint32_t>(resetTime);
    // Books a refresh for the end of the penalty: a death at 1000 with a reset time of 600 gives
    // 1600.
    InvalidateAt(resetAt);
    GUIHelper::setInt(mainCount, count(), true);
    if (detailObj->activeSelf()) showDetails(resetAt);
}

void PkDeathWidget::showDetails(uint32_t resetAt) {
    GUIHelper::setInt(deathCount, count());
    UITimeUpdater::SetRemainTime(resetRemainTime, resetAt, false, false);
    const PkDeathPenaltyData* const row = penalty();
    // A missing row or a negative time counts as 0, and then there is no ban. A death at 1000 with
    // 300 bars him up to 1299; at 1300 the label goes.
    const uint32_t barredUntil =
        mine().team.pkDeathTime + static_cast<uint32_t>(std::max(row ? row->restrictPkFieldTime : 0, 0));
    const bool isBarred = TimeUtil::GetCurrentUSec() < barredUntil;
    pkFieldPenaltyRemainTime->object()->setActive(isBarred);
    if (isBarred) {
        InvalidateAt(barredUntil);
        UITimeUpdater::SetRemainTime(pkFieldPenaltyRemainTime, barredUntil, false, false);
    }
    // Without a row or a price there is nothing to buy, so both the price and the button are
    // hidden.
    const bool canBuy = row && row->resetPrice.present();
    resetPrice->object()->setActive(canBuy);
    Btn_Reset->object()->setActive(canBuy);
    if (!canBuy) return;
    resetPrice->Set(*row->resetPrice, 1);
    GUIHelper::SetInteractable(Btn_Reset,
                               ButtonHandler::Checker(row->resetPrice->type, row->resetPrice->point));
}

// --- The way out of it ---

void PkDeathWidget::OnReset() {
    const PkDeathPenaltyData* const row = penalty();
    if (!row || row->resetPrice.absent()) return;
    // The widget may be gone when the player answers, hence the check of self. If he was asked at
    // 2 deaths and now has 3, the question comes again with the new price.
    const auto answered = [self = Ref(this), asked = count()](MessageWindowResultType answer) {
        if (!self || answer != MessageWindowResultType::Yes) return;
        count() == asked ? self->reset() : self->OnReset(); // each death has its own price
    };
    MessageWindow::ShowPriceYesNo(*row->resetPrice, "confirm.resetpkdeath", answered);
}
void PkDeathWidget::reset() {
    const PkDeathPenaltyData* const row = penalty();
    if (!row || row->resetPrice.absent()) return; // all is forgotten meanwhile
    ResetPkDeath request;
    request.pkDeathCount = count();
    const auto answered = [self = Ref(this)](const ResetPkDeath::Result& result) {
        // The session takes the new values even when the widget no longer exists; only the redraw
        // needs it.
        Session::instance()->SetPkDeath(result.pkDeathCount, result.pkDeathTime);
        if (self) self->Invalidate();
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<ResetPkDeath>(answered));
}

} // namespace game
