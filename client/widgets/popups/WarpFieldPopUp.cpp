/*
 * Counts down before the hero leaves the field, and starts the journey when the popup closes. Show
 * puts the journey into OnClose, so the end of the countdown sets it off through DoClose. What has
 * to stop it goes through forget, which takes OnClose away first.
 */
#include "client/widgets/popups/WarpFieldPopUp.h"

#include "battle/monsters/Monster.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/net/GameClient.h"
#include "client/net/session/CurrentBattle.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(WarpFieldPopUp, TimedPopUp, slider, fieldName, Btn_Cancel)

void WarpFieldPopUp::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Cancel, [this] { cancel(); });
    // Until the player is back the server would refuse the way, and so end it. Then he sets out again.
    listen(GameClient::connectionLost, [this] { forget(); });
}

void WarpFieldPopUp::Show(const std::string& fieldId, const std::string& portalId, bool isLocalWarp,
                          bool immediately, bool useWarpPoint,
                          const std::function<void()>& postloadCallback) {
    // Set before the return below and before warping_ changes: a portal reached while a warp
    // counts down is refused, but still marks the hero as on his way, so that cancel makes him
    // give up.
    isOnHisWay_ = !useWarpPoint || (warping_ && isOnHisWay_); // he may come there while this is open
    if (warping_ && !useWarpPoint) return;
    warping_ = true;
    // Copies of the arguments, since the caller's strings may be gone when the countdown ends.
    OnClose = [=, this](PopUpBase&) {
        warping_ = false;
        if (isLocalWarp) {
            FieldBattleSceneParam::GoToLocalWarp(fieldId, portalId);
        } else {
            FieldBattleSceneParam::GoToBattle(fieldId, useWarpPoint, portalId, postloadCallback);
        }
    };
    if (immediately) return OnClose(*this);
    fieldName->setText(isLocalWarp ? FieldDescTool::buildFieldWarpPointName(portalId)
                                   : FieldDescTool::buildFieldName(fieldId));
    slider->setQuietly(0);
    ShowForAWhile();
}

void WarpFieldPopUp::forget() {
    // Must come before DoClose, which would otherwise call it and start the journey.
    OnClose = nullptr;
    warping_ = false;
    DoClose();
}
void WarpFieldPopUp::cancel() {
    forget();
    HeroBehaviour* const behaviour = HeroController::getBehaviour();
    if (behaviour && isOnHisWay_) behaviour->giveUp();
}

void WarpFieldPopUp::onFrame() {
    const Monster* const hero = CurrentBattle::hero();
    if (!hero) return forget();
    // Checked before the base counts down, since that may close the popup in this same frame and
    // send him off.
    if (hero->IsDead() || hero->isMovingByPad()) return cancel();
    // With a closeDelay of 5 and 2 seconds left, the slider stands at (5 - 2) / 5 = 0.6.
    slider->setQuietly((closeDelay - closingAfter()) / closeDelay);
    TimedPopUp::onFrame();
}

} // namespace game
