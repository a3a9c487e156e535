/*
 * Shows one watched player and keeps his gauges up to date. SetPlayer links the unit and draws
 * portrait, name, state icons and gauges; after that onFrame refreshes the gauges and the mark of
 * death, while the icons wait for the next SetPlayer. A tap goes through WorldProxy to
 * ObserverManager, which turns the camera to him.
 */
#include "client/modes/watching/ObserverPlayerWidget.h"

#include "client/battle/huds/HPBarWidget.h"
#include "client/battle/view/WorldProxy.h"
#include "client/hud/states/StateViews.h"
#include "client/modes/watching/ObserverManager.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/widgets/HeroPortraitWidget.h"
#include "core/math/ToInteger.h"
#include "engine/templates/Authored.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(ObserverPlayerWidget, Component, avatarWidget, tmp_name, hpGauge, mpGauge, optional(tmp_mp),
         rows<CombatantStateHud>(gridBuff), objDie, objSelected, btnPicking)

void ObserverPlayerWidget::onCreate() {
    GUIHelper::AddButtonHandler(btnPicking, [this] { OnClick(); });
}

void ObserverPlayerWidget::SetPlayer(Monster& monster, const AvatarGuildSchema* card, bool selected) {
    monster_ = &monster;
    object()->setActive(true);
    avatarWidget->Set(card ? card->raceType : monster.getInfo()->raceType, false);
    tmp_name->setText(card ? card->teamName.get() : MonsterDescTool::BuildName(monster));
    objSelected->setActive(selected);
    UpdateBuff();
    UpdateHeroGauge();
}
void ObserverPlayerWidget::Clear() {
    monster_ = nullptr;
    object()->setActive(false);
}

void ObserverPlayerWidget::OnClick() const {
    const WorldProxy* const world = WorldProxy::instance();
    // The unit may have left by the time of the tap. If no combatant is found for it,
    // SetMainTarget ignores the null.
    if (world && monster_ && ObserverManager::Instance)
        ObserverManager::Instance->SetMainTarget(world->findCombatant(*monster_));
}

// Needs a linked unit, as it reads monster_ unchecked; SetPlayer sets the link just before.
void ObserverPlayerWidget::UpdateBuff() {
    StateViews states;
    states.addSetBonuses(*monster_);
    states.addFamilyBuffs(*monster_);
    states.addStates(*monster_);
    gridBuff->SetData<CombatantStateHud>(
        states, [](const StateView& state, CombatantStateHud& icon) { icon.Set(*state); });
}

void ObserverPlayerWidget::UpdateHeroGauge() {
    // This comes before the null check so that a player whose unit has gone is still marked as
    // fallen.
    CheckDie();
    if (!monster_) return;
    hpGauge->Set(monster_);
    UpdateMPGauge();
}
void ObserverPlayerWidget::CheckDie() {
    objDie->setActive(!monster_ || monster_->IsDead()); // the fallen leave after a while
}
void ObserverPlayerWidget::UpdateMPGauge() {
    const float rate = monster_->getCurMpRatio(), most = monster_->getMaxMp();
    // Skips the drawing while nothing has changed. Both fields begin at -1, so the first values
    // are drawn. A ratio of 0.5 with a maximum of 300 gives 150 of 300.
    if (rate == mp_ && most == maxMp_) return;
    mp_ = rate;
    maxMp_ = most;
    mpGauge->setQuietly(rate);
    GUIHelper::setRate(tmp_mp, toInteger<int64_t>(rate * most), toInteger<int64_t>(most));
}
void ObserverPlayerWidget::onFrame() {
    UpdateHeroGauge();
}

} // namespace game
