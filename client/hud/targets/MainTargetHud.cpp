/*
 * Shows the one target that the hero looks at, a monster, a player or an NPC, and decides in each
 * frame whether it may stay. The two Set methods drop the old target, store the new one and set
 * curTargetType_, which tells onFrame what to watch. onFrame ends the display through hide, which
 * only takes the panel away, or through OnClose, which also drops the mark and the hero's own main
 * target. Once the type is None, onFrame does nothing until the next Set.
 */
#include "client/hud/targets/MainTargetHud.h"

#include "battle/simulation/BattleSimulation.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/huds/HPBarWidget.h"
#include "client/battle/view/BattleTime.h"
#include "client/hud/targets/PickedPlayerHUD.h"
#include "client/hud/targets/TargetTexts.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/net/stores/FriendList.h"
#include "client/ui/display/MonsterAttributeIcon.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/time/UITimeUpdater.h"
#include "client/widgets/HeroPortraitWidget.h"
#include "core/math/ToInteger.h"
#include "core/time/TimeUtil.h"
#include "engine/templates/Authored.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(MainTargetHud, Component,
         within(root, portrait, tmp_name, tmp_remainTime, hpGauge, monsterAttributeIcon, Btn_Close),
         optional(pickedPlayerHUD))

void MainTargetHud::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Close, [this] { OnClickClose(); });
    root->setActive(false);
}

// --- Who it is ---

void MainTargetHud::Set(Monster* monster, const BattleSimulation* simul, bool inBossHud) {
    if (monster && monster->isPlayer() && Session::instance())
        Session::instance()->friendList->AddRecents(monster->teamId());
    // Works on the old target_ and targetNpc_, so it has to run before they are replaced.
    TargetClear();
    target_ = monster;
    simul_ = simul;
    isBoss_ = inBossHud;
    showLowerPart(!inBossHud);
    // With null the type is left as it was. If it was Monster, the next onFrame finds no target
    // and calls OnClose.
    if (!monster) return; // an NPC stays
    targetNpc_ = nullptr;
    SetTargetInfo(*monster);
}

void MainTargetHud::SetTargetInfo(Monster& monster) {
    const float left = monster.getSpawnKeepDuration();
    tmp_remainTime->object()->setActive(left > 0);
    if (left > 0) {
        UITimeUpdater::SetRemainTime(tmp_remainTime, TimeUtil::GetCurrentUSec() + toInteger<uint32_t>(left),
                                     false, false);
    }
    RefreshTargetInfo();
    TargetTexts::select(&monster, true);
    curTargetType_ = MainTargetType::Monster;
    distanceCheckDelay_ = 0;
    root->setActive(true);
    showBottom(true);
}

void MainTargetHud::Set(LobbyNpc* npc) {
    TargetClear();
    // RefreshTargetInfo looks at target_ first, so a monster left here would be shown in place of
    // the NPC.
    target_ = nullptr;
    targetNpc_ = npc;
    isBoss_ = false;
    showLowerPart(true);
    // With null both targets are now empty, and the next onFrame closes a panel that is still
    // open.
    if (!npc) return;
    tmp_remainTime->object()->setActive(false);
    curTargetType_ = MainTargetType::Npc;
    RefreshTargetInfo();
    showBottom(false);
    distanceCheckDelay_ = 0;
    root->setActive(true);
}

void MainTargetHud::RefreshTargetInfo() {
    using Icon = HeroPortraitWidget::IconType;
    tmp_name->object()->setActive(!TargetTexts::isNameHidden());
    if (const Monster* const monster = target_) {
        tmp_name->setText(TargetTexts::buildName(*monster));
        portrait->SetFullWithIconType(monster->getInfo()->raceType, Icon::Normal);
        monsterAttributeIcon->Set(monster->getInfo()->raceType);
    } else if (targetNpc_) {
        tmp_name->setText(targetNpc_->getTagName());
        portrait->SetFullWithIconType(targetNpc_->npcPoint->race, Icon::Normal);
        monsterAttributeIcon->Set(targetNpc_->npcPoint->race);
    }
}

void MainTargetHud::showBottom(bool show) {
    // onFrame calls this again and again, so the test for a boss has to be here to keep his gauge
    // hidden.
    hpGauge->object()->setActive(show && !isBoss_);
}

// A boss has it on a panel of its own. Here a line is left, so that he is seen below it himself.
void MainTargetHud::showLowerPart(bool show) {
    monsterAttributeIcon->object()->setActive(show);
    const auto place = [&](SceneObject& part, const char* usual, const char* small) {
        Rect::of(part).place(show ? usual : small);
    };
    // The small line is 38 high: the portrait begins at 5 and is 28 high, which leaves 5 below it.
    place(*root, "left 0 right 0 top 0 bottom 0", "left 0 right 0 top 0 height 38");
    place(*portrait->object(), "left 8 width 46 top 8 height 46", "left 6 width 28 top 5 height 28");
    place(*tmp_name->object(), "left 64 right 44 top 8 height 22", "left 44 right 44 top 8 height 22");
}

// --- How long he stays in view ---

bool MainTargetHud::paused() const {
    // A target set without a simulation counts as paused, so onFrame keeps its panel hidden. NPCs
    // are not asked for this.
    return !CurrentBattle::getFieldData() || !simul_ || simul_->isPaused();
}

void MainTargetHud::onFrame() {
    if (curTargetType_ == MainTargetType::None) return;
    if (curTargetType_ == MainTargetType::Npc) {
        const bool isThere = targetNpc_ && targetNpc_->isShow(); // some are only for a quest
        return isThere ? checkSight(targetNpc_->getPos()) : OnClose();
    }
    const Monster* const monster = target_;
    if (!monster || monster->IsRemovedFromWorld()) return OnClose();
    hpGauge->Set(monster);
    // target_ and the mark stay, unlike with OnClose.
    if (monster->isInvalidTarget()) return hide(); // the hero may still look at him
    checkSight(monster->getPos());
    // checkSight may just have closed the panel. Without this test the next lines would show it
    // again.
    if (curTargetType_ == MainTargetType::None) return;
    root->setActive(!paused());
    showBottom(!paused());
}

void MainTargetHud::checkSight(const Vector3& targetPos) {
    distanceCheckDelay_ -= BattleTime::deltaTime();
    const Monster* const hero = CurrentBattle::hero();
    if (distanceCheckDelay_ >= 0 || !hero) return;
    // Adding 0.1 instead of setting it keeps the rhythm even: from 0, a frame of 0.03 gives -0.03,
    // the distance is checked, and 0.07 is left to wait. Both Set methods start from 0, so a new
    // target is checked almost at once.
    distanceCheckDelay_ += 0.1f;
    if (Vector3::Distance(targetPos, hero->getPos()) > hero->getSight()) OnClose();
}

// --- The end ---

void MainTargetHud::TargetClear() {
    // Without field data the marks are left alone.
    if (!CurrentBattle::getFieldData()) return;
    TargetTexts::select(target_, false);
    if (targetNpc_) targetNpc_->onPicked(false);
}
void MainTargetHud::hide() {
    root->setActive(false);
    curTargetType_ = MainTargetType::None;
}

void MainTargetHud::OnClose() {
    TargetClear();
    // Must be read before hide, which sets the type to None.
    const bool wasMonster = isMonsterTarget();
    hide();
    Monster* const hero = CurrentBattle::hero();
    if (wasMonster && hero) hero->SetMainTarget(nullptr);
    if (pickedPlayerHUD) pickedPlayerHUD->close();
}

void MainTargetHud::OnClickClose() {
    HeroController* const controller = HeroController::current();
    // Only a tap on the button resets the automatic action. A target that is lost by itself goes
    // straight to OnClose.
    if (controller) controller->ResetAutoAction();
    OnClose();
}

} // namespace game
