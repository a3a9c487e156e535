/*
 * While the hero goes a long way by himself, shows how far it still is and offers to take him
 * there at once for warp points. Show prepares the offer, and onFrame then asks his behaviour
 * anew, follows a changed goal and closes when the long way is over. The visible part is root,
 * switched apart from the popup itself, which can so be active and count its time before anything
 * is seen.
 */
#include "client/hud/popups/travel/AlertAutoMovePopUp.h"

#include "battle/monsters/Monster.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/field/maps/WorldMapWindow.h"
#include "client/hud/MainMenuWindow.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "client/ui/windows/Attention.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldTable.h"
#include "engine/loop/FrameLoop.h"

namespace game {

AUTHORED(AlertAutoMovePopUp, PopUpBase, within(root, bar, Btn_warpToField, tmp_remainDist),
         tmp_warpToFieldCost, showDelay)

void AlertAutoMovePopUp::onCreate() {
    root->setActive(false);
    onClick(Btn_warpToField, [this] { warp(); });
}

// What the hero does by himself, if it is a long way of which the player shall know; else null.
static HeroBehaviour* longWay() {
    HeroBehaviour* const behaviour = HeroController::getBehaviour();
    return behaviour && behaviour->alertAutoMove() ? behaviour : nullptr;
}

// The controller is only kept for the null test in onFrame; the behaviour comes from the static
// HeroController::getBehaviour.
void AlertAutoMovePopUp::Show(HeroController* heroController) {
    heroController_ = heroController;
    const HeroBehaviour* const behaviour = longWay();
    if (!behaviour) return DoClose();
    showWarpToFieldBtn(behaviour->alertAutoWarpToField());
    DoShow();
}
void AlertAutoMovePopUp::DoClose() {
    PopUpBase::DoClose();
    // The next long way has to wait for the full showDelay again.
    elapsed_ = 0;
    root->setActive(false);
}

// --- The way at once ---

void AlertAutoMovePopUp::showWarpToFieldBtn(const std::string& fieldId) {
    constexpr int32_t mostExpensive = 99; // no way leads there
    warpToFieldId_ = fieldId;
    const FieldData *const here = CurrentBattle::getFieldData(), *const goal =
                                                                     Data::FieldTable()->Get(fieldId);
    // No offer when either field is unknown or the goal is in the field where the hero already is;
    // the cost is then 0.
    const bool isElsewhere = here && goal && goal->id != here->id;
    cost_ = isElsewhere ? Data::FieldTable()->getWarpCost(here, goal) : 0;
    // A cost of 99 is still offered, one of 100 is not.
    const bool isOffered = isElsewhere && cost_ <= mostExpensive;
    Btn_warpToField->object()->setActive(isOffered);
    if (isOffered) GUIHelper::setInt(tmp_warpToFieldCost, cost_, true);
}

void AlertAutoMovePopUp::warp() {
    // cost_ dates from the last showWarpToFieldBtn. With 3 points and a cost of 5 the player is
    // sent to the shop and the warp does not start.
    if (mine().team.warppoint < cost_) {
        ButtonHandler::OnGoToShop_Point("insufficient_warppoint", RewardType::WarpPoint);
        return;
    }
    GlobalRoutine::Get(FieldBattleSceneParam::GoToBattleCheck(warpToFieldId_, true));
    // Keeps a second tap from starting the warp again. The button stays off until the goal changes
    // or Show is called.
    Btn_warpToField->object()->setActive(false);
}

// --- The way that he goes ---

// Whether it may be shown now: only over the battle and the map.
static bool maySee() {
    const WidgetWindow* const top = CloseBtn::getLastActive();
    return dynamic_cast<const MainMenuWindow*>(top) || dynamic_cast<const WorldMapWindow*>(top);
}

void AlertAutoMovePopUp::onFrame() {
    if (!heroController_) return object()->setActive(false);
    HeroBehaviour* const behaviour = longWay();
    if (!behaviour) return DoClose();
    const std::string goal = behaviour->alertAutoWarpToField();
    // Done only on a change: it saves looking up the cost in each frame and does not bring back
    // the button that warp has hidden.
    if (goal != warpToFieldId_) showWarpToFieldBtn(goal); // whom he follows is elsewhere now
    const Monster* const hero = CurrentBattle::hero();
    if (!hero) return;
    const float distance = behaviour->GetAutoMoveRemainDist(*hero);
    // Less than 1 m, or a million and more, counts as unknown and leaves the label empty; 12.7
    // becomes 12m.
    const bool isKnown = distance >= 1 && distance < 1e6f;
    tmp_remainDist->setText(isKnown ? format("{0}m", static_cast<int32_t>(distance)) : "");
    // The bar is needed as long as it has a distance or an offer to show.
    bar->setActive(isKnown || Btn_warpToField->object()->activeSelf());
    elapsed_ += FrameLoop::deltaTime();
    // The time also runs while another window is on top. Once showDelay is over, root comes back
    // as soon as that window has closed.
    const bool isShown = maySee() && (root->activeSelf() || elapsed_ >= showDelay);
    // Must be asked before setActive below, so that it happens only when root comes up and not in
    // each frame.
    if (isShown && !root->activeSelf()) Attention::comesUp(*root);
    root->setActive(isShown);
    PopUpBase::onFrame();
}

} // namespace game
