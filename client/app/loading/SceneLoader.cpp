/*
 * Changes the scene or the battle's field. Load and LoadBattle both go through leave, which
 * releases the old stage before anything new is loaded, and followServer calls LoadBattle for each
 * field that the server names. BattleStageSelector::fieldId holds the current field between calls.
 */
#include "client/app/loading/SceneLoader.h"

#include "client/app/loading/UnifiedSceneManager.h"
#include "client/app/modules/ModuleManager.h"
#include "client/battle/view/BattleScene.h"
#include "client/battle/view/BattleStageSelector.h"
#include "client/net/GameClient.h"
#include "client/platform/BatterySaver.h"
#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/objects/Scenes.h"
#include "messages/battle/EnterBattle.h"

namespace game {

// The modules are told first, while the battle scene still exists.
static void leave(SceneType next, const FieldData* nextField, bool rebooting) {
    ModuleManager::OnBattleStageRelease(next, nextField);
    if (BattleScene* const battle = BattleScene::instance()) battle->destroy(rebooting);
}

void SceneLoader::Load(SceneType scene) {
    if (BatterySaver::Instance) BatterySaver::Instance->resetBatterSaver();
    // Before the load, as this manager belongs to the scene that is about to go.
    if (UnifiedSceneManager* manager = UnifiedSceneManager::instance()) manager->MoveTo(scene);
    leave(scene, nullptr, false);
    Scenes::load(std::string(EnumUtil<SceneType>::ToString(scene)));
}

void SceneLoader::LoadBattle(const std::string& fieldId) {
    const FieldData* const field = Data::FieldTable()->Get(fieldId);
    if (!field) return Logger::Error("No field " + fieldId);
    // A second message for the same field must not tear down the stage that the first has begun.
    if (BattleStageSelector::fieldId == fieldId) {
        return Logger::Warning("LoadBattle is duplicated: " + fieldId);
    }
    BattleStageSelector::fieldId = fieldId;
    // True for two fields that share a map: the engine's scene then stays, and only the battle in
    // it is destroyed and set up again.
    const bool rebooting = Scenes::active().name == field->map.get();
    leave(SceneType::Battle, field, rebooting);
    if (!rebooting) Scenes::load(field->map);
    BattleStageSelector::init();
}

namespace {

class FieldFollower : public Component {
public:
    void onBattleState(const NetMsg::BattleStateNotifyToClient::Result& message) {
        SceneLoader::LoadBattle(message.fieldId);
    }
};

} // namespace

void SceneLoader::followServer(GameClient& client) {
    // On the client's own object, so the follower lives no longer than that object.
    auto* const follower = client.object()->add<FieldFollower>();
    client.SubscribePacket(follower, &FieldFollower::onBattleState, true);
}

} // namespace game
