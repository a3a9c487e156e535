/*
 * Runs a battle in the client without a server and steps it once a frame. onStart launches Init,
 * which loads the modules, signs a character in and builds the battle on the ground that the stage
 * names; the buttons then pass their clicks to the spawn component. battle_ stays null until Init
 * has come that far, so onFrame has nothing to do before. Clear takes the battle and its views
 * down, and Reset puts it between stopping the old Init and starting a new one.
 */
#include "client/tools/balance/BalanceTeamControl.h"

#include "client/app/modules/ModuleManager.h"
#include "client/assets/data/DataModule.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/battle/view/stage/BattleStageSelector.h"
#include "client/modes/watching/ObserverManager.h"
#include "client/net/session/Session.h"
#include "client/tools/balance/BalanceMonsterSpawn.h"
#include "client/tools/sandbox/OfflineBattle.h"
#include "client/tools/sandbox/OfflineClient.h"
#include "client/tools/sandbox/TestController.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/IMainUI.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(BalanceTeamControl::Spawn, race, level, petType)
AUTHORED(BalanceTeamControl, Component, showHudAlways, my, stage, balanceMonsterSpawn, btnCreateMonster,
         btnClearMonster, btnFightMonster)

BalanceTeamControl::BalanceTeamControl() = default;
BalanceTeamControl::~BalanceTeamControl() = default;

BalanceTeamControl* BalanceTeamControl::instance() {
    static Singleton<BalanceTeamControl> holder(SingletonFindOption::FindOnce,
                                                SingletonCreateOption::DontCreate);
    return holder.GetInstance();
}

void BalanceTeamControl::onCreate() {
    GUIHelper::AddButtonHandler(btnCreateMonster, [this] { OnClickCreateMonsters(); });
    GUIHelper::AddButtonHandler(btnClearMonster, [this] { OnClickClearMonsters(); });
    GUIHelper::AddButtonHandler(btnFightMonster, [this] { OnClickFightMonsters(); });
}

void BalanceTeamControl::OnClickCreateMonsters() {
    if (balanceMonsterSpawn) balanceMonsterSpawn->CreateUnits();
}
void BalanceTeamControl::OnClickClearMonsters() {
    if (balanceMonsterSpawn) balanceMonsterSpawn->ClearUnits();
}
void BalanceTeamControl::OnClickFightMonsters() {
    if (balanceMonsterSpawn) balanceMonsterSpawn->FightUnits();
}

void BalanceTeamControl::onStart() {
    Session::init();
    init_ = startForLife(Init({}));
}

Routine BalanceTeamControl::Init(TaskToken taskToken) {
    if (!stage || stage->fieldId.empty()) co_return; // no scene has given it a place to fight
    OfflineClient::begin();
    if (!co_await OfflineClient::addModules(taskToken)) co_return;
    CombatantHud::ShowAlways = showHudAlways;
    const FieldData& ground = OfflineClient::addGround(stage->fieldId);
    // Without an authored character a default one signs in, of level 1 and with no pet.
    const Spawn character = my.empty() ? Spawn() : my.front();
    OfflineClient::signIn({character.race, character.level, character.petType, {}});
    co_await ModuleManager::OnBattleStageInitAsync(&ground);
    BattleStageSelector::SetMainCamera(stage);
    root_ = SceneObject::create("battle", object());
    battle_ = std::make_unique<OfflineBattle>(ground, *stage->sceneParam(), root_);
    // The spawner gets the battle by reference, while battle_ keeps the ownership. So Clear calls
    // Forget on it before the battle goes.
    if (balanceMonsterSpawn) balanceMonsterSpawn->Init(*battle_);
    for (const auto& button : {btnCreateMonster, btnFightMonster, btnClearMonster}) {
        if (button) button->object()->setActive(true); // their texts are there
    }
    ObserverManager::MainMenuWindowActiveUI(false); // nobody plays
    if (IBattleUI::instance) IBattleUI::instance->showControls(false);
}

void BalanceTeamControl::Reset() {
    // Stopped first, so that an Init still waiting for its modules can't build a battle after
    // Clear has run.
    init_.stop();
    Clear();
    // The tables go after the battle, and Init then has its modules added again.
    ModuleManager::ReleaseModule<DataModule>();
    init_ = startForLife(Init({}));
}

// Also runs from onDestroy, where Init may have ended early, hence the tests for null. The main UI
// is cleared while battle_ is still set, because that test depends on it.
void BalanceTeamControl::Clear() {
    if (balanceMonsterSpawn) balanceMonsterSpawn->Forget();
    TestController::destroy();
    if (battle_ && IMainUI::instance) IMainUI::instance->clear();
    battle_ = nullptr;
    if (root_) root_->destroyNow();
}

void BalanceTeamControl::onFrame() {
    if (battle_) battle_->update();
}

} // namespace game
