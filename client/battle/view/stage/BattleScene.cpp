/*
 * Brings up a battle from its stage: looks up the field's data, reserves resources, then creates
 * and initializes the controller. Loading is a coroutine with several waits, and it gives up
 * quietly when something needed is missing; the callback is then not called. The controller may
 * therefore be absent, and the other methods check for it. Teardown goes the other way, controller
 * first and the scene's own object last.
 */
#include "client/battle/view/stage/BattleScene.h"

#include "client/app/modules/ModuleManager.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/view/BattleController.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/WorldProxy.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/field/loading/FieldDataResourceHelper.h"
#include "client/net/session/Session.h"
#include "client/net/stores/PartyManager.h"
#include "core/log/Logger.h"
#include "core/log/StepTime.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BattleScene, UnifiedSceneBase)

static void checkTime(const char* step) {
    StepTime::check("SceneLoader.Time", step);
}

BattleScene* BattleScene::instance() {
    // Searches the scenes only while nothing is cached; onPreLoad enters itself sooner.
    if (!instance_) instance_ = Scenes::find<BattleScene>();
    return instance_;
}

int64_t BattleScene::elapsedTicks() const {
    return battleController ? battleController->elapsedTicks() : 0;
}

// The stage's, or a bare one, which knows where its victory is.
static BattleSceneParam* sceneParamOf(const BattleStage& stage, BattleType type) {
    // A parameter object made here becomes a child of the stage. It may still be none, when the
    // controller has none for this battle type.
    if (BattleSceneParam* const authored = stage.sceneParam()) return authored;
    BattleSceneParam* const made = BattleController::createSceneParam(type);
    if (!made) return nullptr;
    made->object()->setParent(stage.object());
    made->victory = stage.object()->child("victory");
    return made;
}

Routine BattleScene::onPreLoad(std::function<void()> postloadCallback) {
    checkTime("BattleScene.onPreLoad");
    instance_ = this;
    listen(PartyManager::onPartyStateChanged, [] { MinimapListStore::changed(); });
    if (!battleStage) {
        Logger::Warning("battleStage is null");
        co_return;
    }
    const std::string fieldId = battleStage->fieldId;
    const FieldData* const fieldData = Data::FieldTable()->Get(fieldId);
    if (!fieldData) {
        Logger::Warning("fieldData is null, fieldId:" + fieldId);
        co_return;
    }
    checkTime("ModuleManager.OnBattleStageInitAsync");
    if (Session::HasInstance()) co_await ModuleManager::OnBattleStageInitAsync(fieldData);
    checkTime("BattleResourcePoolHelper.ReserveForField");
    co_await FieldDataResourceHelper::ReserveForField(fieldData, {});
    checkTime("BattleController");
    battleController = SceneObject::create("BattleController")->add<BattleController>();
    // Checked again because the stage may have gone during the waits above; sceneParamOf takes it
    // by reference.
    if (!battleStage) {
        Logger::Warning("battleStage is null " + fieldId);
        co_return;
    }
    checkTime("BattleController.init");
    const Ref<BattleSceneParam> sceneParam = sceneParamOf(*battleStage, fieldData->type);
    co_await battleController->init(fieldData, sceneParam);
    // The controller or its world may also have gone, or not come about, while init ran.
    if (!battleController || !battleController->worldProxy()) co_return;
    // Runs before the world is marked as inited, so the callback's work is done by then.
    if (postloadCallback) postloadCallback();
    battleController->worldProxy()->setInited();
}

void BattleScene::onPostLoad() {
    // Does nothing when loading ended early without a controller.
    if (battleController) battleController->process();
}

void BattleScene::destroy(bool rebooting) {
    Logger::Info(std::string("destroy ") + (rebooting ? "True" : "False"));
    if (battleController) {
        // Release needs the controller alive, so its object is destroyed only afterwards.
        battleController->Release(rebooting);
        battleController->object()->destroyNow();
    }
    BattleTime::init();
    // Comes last, since this destroys the object that the scene itself sits on.
    object()->destroyNow();
}

} // namespace game
