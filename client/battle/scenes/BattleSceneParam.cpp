#include "client/battle/scenes/BattleSceneParam.h"

#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/view/BattleController.h"
#include "client/battle/view/BattleStage.h"
#include "client/net/session/Session.h"
#include "data/field/FieldData.h"
#include "engine/templates/Authored.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(BattleSceneParam, Component, maxUser, optional(victory), postDungeonDlg)

// --- Its battle ---

void BattleSceneParam::init(BattleSimulation& simulation, BattleController& controller) {
    simul_ = &simulation;
    battleController_ = &controller;
    QuestManager::instance().DeactiveQuestWhenBattleContents(battleType());
    doInit();
}
void BattleSceneParam::start() {
    doStart();
}
void BattleSceneParam::Release(bool) {
    stopRoutines();
    simul_ = nullptr;
}

const BattleParam* BattleSceneParam::battleParam() const {
    return simul_ ? simul_->param.get() : nullptr;
}
WorldProxy* BattleSceneParam::worldProxy() const {
    return battleController_ ? battleController_->worldProxy() : nullptr;
}
BattleStage* BattleSceneParam::stage() const {
    return object()->getInParents<BattleStage>();
}

BattleSceneParam::Items BattleSceneParam::GetOverrideItems(bool, const Monster& monster) const {
    return *monster.getInfo()->items;
}
bool BattleSceneParam::GetHudTypeSub(const Monster&, HudTypeSub& hudTypeSub) const {
    hudTypeSub = HudTypeSub::Default;
    return false;
}
void BattleSceneParam::save(FieldData& data) const {
    data.SetMaxUser(maxUser);
}

// --- Areas ---

Routine BattleSceneParam::initTest(std::string) {
    co_await nextFrame();
}
Routine BattleSceneParam::doPrepareArea(int32_t area, NetMsg::AreaPreparedNotify) {
    SetWave(area);
    co_await nextFrame();
}
Routine BattleSceneParam::doStartArea(int32_t, NetMsg::AreaStartedNotify) {
    co_await nextFrame();
}
Routine BattleSceneParam::doEndArea(int32_t, NetMsg::AreaEndedNotify, bool) {
    co_await nextFrame();
}
int32_t BattleSceneParam::getTotalWaveNum(int32_t) const {
    return simul_->world().fieldData.areaNum();
}
int32_t BattleSceneParam::getCurWaveNum(int32_t area) const {
    const auto& areas = simul_->world().fieldData.areas;
    return area + 1 - (areas.empty() ? 0 : areas[0]->area);
}

// --- Units ---

void BattleSceneParam::onEntityAdded(Entity& entity) {
    if (entity.getUid() == Session::teamId()) onHeroEntered(entity);
}

// --- Quests ---

static HeroController* heroController() {
    return IBattleUI::instance ? IBattleUI::instance->heroController() : nullptr;
}

void BattleSceneParam::onQuestActionStart(Monster&, SkillUseHandler&) {
    if (HeroController* const hero = heroController())
        hero->setAutoAction(HeroController::AutoActionType::Battle);
}
void BattleSceneParam::onQuestActionStop(Monster*, SkillUseHandler&, bool) {
    if (HeroController* const hero = heroController()) hero->ResetAutoAction();
}
HeroBehaviour::Status BattleSceneParam::onQuestActionUpdate(Monster&, SkillUseHandler&, bool) {
    const HeroController* const hero = heroController();
    const bool fights = hero && hero->AutoAction == HeroController::AutoActionType::Battle;
    return fights ? HeroBehaviour::Status::Processing : HeroBehaviour::Status::Failed;
}

} // namespace game
