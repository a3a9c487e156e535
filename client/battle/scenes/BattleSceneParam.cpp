/*
 * Ties a kind of battle to a running simulation, gives default answers for what a derived class
 * does not override, and lets go of everything at the end. init stores the simulation and the
 * controller and sets up the area messages, start shows the first wave, and Release undoes both.
 * The accessors for parameters, field and view go through those two pointers, so they give null
 * before init and after Release. Events about units and quests are passed on to the interface, the
 * minimap and the hero's controller where these exist.
 */
#include "client/battle/scenes/BattleSceneParam.h"

#include <utility>

#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/scenes/KnownResult.h"
#include "client/battle/scenes/LeaveQuestion.h"
#include "client/battle/view/BattleController.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/net/session/Session.h"
#include "client/widgets/popups/ReadyStart.h"
#include "data/field/FieldData.h"
#include "engine/templates/Authored.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(BattleSceneParam, Component, maxUser, optional(victory), postDungeonDlg)

// --- Its battle ---

static void armReadyStart() {
    // Done in init and again in Release, so neither the battle that begins nor the next one meets
    // the pop-up in a used state.
    ReadyStart* const popUp = IBattleUI::instance ? IBattleUI::instance->readyStart() : nullptr;
    if (popUp) popUp->ReadyStartReset();
}

void BattleSceneParam::init(BattleSimulation& simulation, BattleController& controller) {
    // Both flags are static and outlive this object, so values from the battle before would still
    // be there.
    moveToRecommendedFieldAfterRevive = KnownResult::isThere = false;
    simul_ = &simulation;
    battleController_ = &controller;
    armReadyStart();
    if (std::exchange(battleId_, simulation.id()) != battleId_) {
        postdlgProcessed_.clear();
        onNewBattle();
    }
    QuestManager::instance().DeactiveQuestWhenBattleContents(battleType());
    // Comes before doInit, so a derived class that adds a handler for one of the area messages
    // there replaces the common one.
    hearOfAreas();
    doInit();
}
void BattleSceneParam::start() {
    doStart();
    predlgProcessed_.clear();
    // The default doStart shows area 0. This puts it right for a player who enters when the battle
    // is already further on, say in area 2.
    SetWave(curArea());
}
void BattleSceneParam::Release(bool) {
    // Routines must stop before removeCustomTasks: processCustomTasks waits for its quest to
    // vanish and would take the removal for success and ask the server to end the area.
    stopRoutines();
    LeaveQuestion::close(); // on the same map it would stay, and a Yes lead out of the next battle
    if (DungeonUI* const ui = getUI()) ui->Release();
    removeCustomTasks();
    armReadyStart();
    if (BattleScene* const scene = BattleScene::instance()) scene->minimapStore_Entity.Clear();
    // The area handlers hold this object, and must not start routines for a battle that is over.
    msgHandlers_ = {};
    watching_ = nullptr;
    battleController_ = nullptr;
    // The pointers go last, as the interface and overridden methods called above may still read
    // the battle through them.
    simul_ = nullptr;
}

BattleParam* BattleSceneParam::battleParam() const {
    return simul_ ? simul_->param.get() : nullptr;
}
const FieldData* BattleSceneParam::fieldData() const {
    return simul_ ? &simul_->world().fieldData : nullptr;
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
    // Set even though the answer is false, so the caller's variable has a defined value.
    hudTypeSub = HudTypeSub::Default;
    return false;
}
void BattleSceneParam::save(FieldData& data) const {
    data.SetMaxUser(maxUser);
}

Routine BattleSceneParam::initTest(std::string) {
    co_await nextFrame();
}

// --- Units ---

void BattleSceneParam::onHeroEntered(Entity& entity) {
    if (DungeonUI* const ui = getUI()) ui->OnHeroEntered(entity);
}
void BattleSceneParam::onEntityAdded(Entity& entity) {
    // The player's own hero is the entity whose uid equals the session's team id. He is announced
    // before he is put on the minimap.
    if (entity.getUid() == Session::teamId()) onHeroEntered(entity);
    if (BattleScene* const scene = BattleScene::instance()) scene->minimapStore_Entity.Add(&entity, true);
}
void BattleSceneParam::onEntityRemoved(Entity& entity) {
    if (BattleScene* const scene = BattleScene::instance()) scene->minimapStore_Entity.Remove(&entity, true);
}

// --- Quests ---

void BattleSceneParam::onQuestActionStart(Monster&, SkillUseHandler&) {
    HeroController* const hero = HeroController::current();
    if (!hero) return;
    hero->ClearAutoBattleMonsterSpawns(); // the player may have hunted others before
    hero->setAutoAction(HeroController::AutoActionType::Battle);
}
void BattleSceneParam::onQuestActionStop(Monster*, SkillUseHandler&, bool) {
    if (HeroController* const hero = HeroController::current()) hero->ResetAutoAction();
}
HeroBehaviour::Status BattleSceneParam::onQuestActionUpdate(Monster&, SkillUseHandler&, bool) {
    const HeroController* const hero = HeroController::current();
    // The action goes on as long as the controller stays in automatic battle. If anything else
    // changes that, or the controller is gone, the quest's action fails at the next update.
    const bool fights = hero && hero->AutoAction == HeroController::AutoActionType::Battle;
    return fights ? HeroBehaviour::Status::Processing : HeroBehaviour::Status::Failed;
}

} // namespace game
