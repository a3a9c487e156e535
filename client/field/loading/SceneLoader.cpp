/*
 * Decides how the player gets to another scene or field and hands the slow part to LoadingUI. Load
 * counts the request, leaves the present scene, stores the target in LoadingUI's static fields and
 * starts its flow. LoadBattle chooses between such a load and Reboot, which keeps the map and
 * replaces just the battle. The two share BattleStageSelector::fieldId, the mark of the field he
 * is heading for: a repeated request for it is dropped, so a path that gives up has to clear it.
 * Messages of the server reach LoadBattle through a component on the GameClient.
 */
#include "client/field/loading/SceneLoader.h"

#include <algorithm>

#include "client/app/helpers/LoadUI.h"
#include "client/app/loading/UnifiedSceneManager.h"
#include "client/app/log/LogWriter.h"
#include "client/app/log/MYLOG.h"
#include "client/app/modules/ModuleManager.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/WorldProxy.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/battle/view/stage/BattleStageSelector.h"
#include "client/field/loading/LoadingUI.h"
#include "client/net/GameClient.h"
#include "client/platform/BatterySaver.h"
#include "client/ui/drag/DragHandler.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/log/StepTime.h"
#include "core/text/TextUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/device/Application.h"
#include "engine/objects/Scenes.h"
#include "messages/battle/EnterBattle.h"

namespace game {

// constinit has the event ready before dynamic initialisation begins, so static listeners in other
// source files can be added in whatever order those files are initialised.
constinit Event<SceneType> SceneLoader::asked;

static std::string nameOf(SceneType scene) {
    return EnumUtil<SceneType>::ToString(scene);
}

// --- Back to the field ---

static Running returning; // until he is on his way somewhere

// The battle that he wanted has not begun, and around him is nothing but the menus. He goes once he has
// closed the message that tells why, in whatever way. Where the server does not answer this, either, only the
// title screen is left.
static Routine returnToField() {
    constexpr float patience = 10; // seconds
    // The request waits for the box to close, since a new scene would come over a message he has
    // not read.
    co_await until([] { return !MessageWindow::isMessageWindowActive(); });
    FieldBattleSceneParam::GoBackToField();
    co_await realSeconds(patience);
    if (WorldProxy::instance()) co_return; // he has stayed in one
    // Started on the client instead of awaited here: the Load at its end stops returning, which
    // would be this very coroutine.
    GameClient::Instance->startForLife(SceneLoader::leadToTitle("timeout"));
}

// The constant exists so that the listener is added during static initialisation. Wishes for other
// scenes are loaded directly, while one for a battle means going back to the field.
[[maybe_unused]] static const int listening = UnifiedSceneManager::wanted.add([](SceneType scene) {
    if (scene != SceneType::Battle) return SceneLoader::Load(scene);
    returning.stop();
    if (GameClient* const client = GameClient::Instance) returning = client->startForLife(returnToField());
});
[[maybe_unused]] static const int hearsOfLostLines = GameClient::connectionLost.add([] { returning.stop(); });

Routine SceneLoader::leadToTitle(std::string error) {
    const Ref<SceneLoader> loader = &instance(); // a restart ends it
    // Any load or restart raises the count. If it is 4 here and the server's next field makes it 5
    // while the box is open, the title screen is not loaded.
    const int32_t failed = loader->loadCount;
    MessageWindow::ShowOk("errormsgs", error);
    co_await until([] { return !MessageWindow::isMessageWindowActive(); });
    if (loader && loader->loadCount == failed) Load(SceneType::LoginScene);
}

// --- The present one ---

SceneLoader& SceneLoader::instance() {
    if (!_instance) _instance = Scenes::find<SceneLoader>();
    // onCreate sets _instance while the component is being added, so the line below has an object
    // to refer to.
    if (!_instance) SceneObject::create("SceneLoader")->add<SceneLoader>();
    return *_instance;
}

void SceneLoader::onCreate() {
    _instance = this;
    object()->keepAcrossScenes();
    listen(Application::lowMemory, [this] { OnLowMemory(); });
    // A scene named after a type gives the current type. A map such as Map_001 matches none, so
    // the type stays None there.
    for (const SceneType each : EnumUtil<SceneType>::GetValues()) {
        if (equalsIgnoreCase(nameOf(each), Scenes::active().name)) _currentSceneType = each;
    }
}

void SceneLoader::OnLowMemory() {
    // A hidden screen can go because loadingUI makes a new one when it is needed. A shown one may
    // be in the middle of a load.
    if (_loadingUI && !_loadingUI->object()->activeSelf()) _loadingUI->object()->destroyNow();
}

// The loading screen. An earlier loader may have left one that is still shown.
LoadingUI* SceneLoader::loadingUI() {
    if (!_loadingUI) _loadingUI = Scenes::find<LoadingUI>(true);
    if (!_loadingUI) {
        _loadingUI = LoadUI<LoadingUI>("Ui/LoadingUI");
        if (_loadingUI) _loadingUI->object()->keepAcrossScenes();
    }
    return _loadingUI;
}

// --- To another scene ---

void SceneLoader::Load(SceneType scene, const FieldData* fieldData, const std::string& globalServerAddr) {
    instance().begin(scene, fieldData, globalServerAddr);
}

void SceneLoader::begin(SceneType scene, const FieldData* fieldData, const std::string& globalServerAddr) {
    // He is on his way somewhere now, so the pending return to his field must not interfere.
    returning.stop();
    if (BatterySaver::Instance) BatterySaver::Instance->resetBatterSaver();
    const std::string name = nameOf(scene);
    asked(scene);
    // Counted before the duplicate check below, since leadToTitle has to notice dropped requests
    // too.
    ++loadCount;
    // The field's id and not its map is the key, because two fields on one map are different
    // targets. A field without an id falls back to the scene's name.
    const std::string key = fieldData && fieldData->id.present() ? std::string(fieldData->id) : name;
    // The same target is dropped only while the screen still works on it. Once that flow has
    // ended, the same key begins a new load.
    if (key == loadingKey && _loadingUI && _loadingUI->isLoading()) return;
    loadingKey = key;

    // A battle loads the map of its field, other scenes the one named after their type.
    const std::string level = fieldData ? std::string(fieldData->map) : name;
    MYLOG::Log("SceneLoader", "SceneLoader.Load1 " + name + " " + level);
    StepTime::start("SceneLoader.Time");
    LogWriter::SetCustomKey(
        "SceneLoader.Load_internal",
        format("{0} {1} {2}", name, level, fieldData ? std::string(fieldData->id) : "none"));
    MYLOG::Log("SceneLoader", "SceneLoader.Load_internal2 " + level);
    leaveScene(scene);
    MYLOG::Log("SceneLoader", "SceneLoader.Load_internal3 " + level);
    if (!AssetLoader::Instance || !loadingUI()) {
        // StartLoad normally ends the battle. Without a loading screen it is not called, so that
        // is done here.
        endBattle(scene, fieldData, false);
        Scenes::load("LoginScene");
        loadingKey.clear();
        BattleStageSelector::fieldId.clear(); // else nobody could ever try that field again
        return;
    }
    // StartLoad reads these fields, so they have to be filled first.
    LoadingUI::setLoadingLevel(scene, level, fieldData, globalServerAddr);
    _loadingUI->object()->setActive(true);
    _loadingUI->StartLoad();
}

void SceneLoader::leaveScene(SceneType scene) {
    if (UnifiedSceneManager* const manager = UnifiedSceneManager::instance()) {
        manager->MoveTo(scene);
    } else { // the last one has gone, and the next is still on its way
        UnifiedSceneBase::logOutFor(scene);
    }
    // The exchange keeps the old type as the previous one: from LoginScene to Battle,
    // PrevSceneType becomes LoginScene.
    PrevSceneType = std::exchange(_currentSceneType, scene);
    LocalStringMgr::ClearMaterials();
    if (scene != SceneType::Battle) BattleStageSelector::fieldId.clear(); // nobody goes there any more
}

void SceneLoader::endBattle(SceneType nextSceneType, const FieldData* nextFieldData, bool rebooting) {
    ModuleManager::OnBattleStageRelease(nextSceneType, nextFieldData);
    BattleStageSelector::stop(); // the present map may have a stage, which is not that of the next field
    if (BattleScene* const battle = BattleScene::instance()) battle->destroy(rebooting);
    // A drag begun in the old battle must not go on in the next scene.
    DragHandler::SetDragMode(false);
    DragHandler::SetPickedDragging(0);
}

// --- To another field ---

// Whether the map is loaded with its stages, and no other scene is being loaded.
static bool isThere(const std::string& map) {
    // The name alone is not enough: while the land is there but the stages are still loading, a
    // scene is not done, and LoadBattle starts a full load instead of a restart.
    return Scenes::active().name == map && std::ranges::all_of(Scenes::list(), &Scene::done) &&
           Scenes::find<BattleStage>(true);
}

void SceneLoader::LoadBattle(const std::string& fieldId, const std::string& globalServerAddr) {
    const FieldData* const field = Data::FieldTable()->Get(fieldId);
    if (!field) return Logger::Error("No field " + fieldId);
    // The server may name the same field again. Starting over would throw away the load that is
    // already on its way there.
    if (BattleStageSelector::fieldId == fieldId) {
        return Logger::Warning("LoadBattle is duplicated: " + fieldId);
    }
    BattleStageSelector::fieldId = fieldId;
    // Going from one field to another on the same finished map gives true here, and the land is
    // not loaded again.
    const bool stays = isThere(field->map);
    MYLOG::Log("SceneLoader",
               std::string("SceneLoader.LoadBattle ") + (stays ? "Reboot " : "Load ") + fieldId);
    if (stays) {
        Reboot(SceneType::Battle, field);
    } else {
        Load(SceneType::Battle, field, globalServerAddr);
    }
}

void SceneLoader::Reboot(SceneType nextSceneType, const FieldData* nextFieldData) {
    returning.stop();
    asked(nextSceneType);
    SceneLoader& loader = instance();
    ++loader.loadCount;
    // The old battle ends before init is called for the new one, as endBattle also stops the stage
    // selector.
    endBattle(nextSceneType, nextFieldData, true);
    BattleStageSelector::init();
    if (auto* const screen = Scenes::find<LoadingUI>()) screen->finishLoad();
    // Comes last because loader refers to the object destroyed here. The next call of instance
    // makes another with its count at 0, and a waiting leadToTitle finds its Ref empty and leaves
    // the new battle alone.
    loader.object()->destroyNow();
}

namespace {

class FieldFollower : public Component {
public:
    void onBattleState(const NetMsg::BattleStateNotifyToClient::Result& message) {
        MYLOG::Log("BattleStateNotifyToClient " + std::string(message.fieldId));
        // A harvest belongs to the field he is leaving, so it is ended before the new one is
        // loaded.
        if (IBattleUI::instance) IBattleUI::instance->endHarvest(nullptr, false);
        SceneLoader::LoadBattle(message.fieldId, message.globalServerAddr);
    }
};

} // namespace

void SceneLoader::followServer(GameClient& client) {
    // The component doubles as the sign that this client is already subscribed. A second
    // subscription would pass each message to LoadBattle twice.
    if (client.object()->get<FieldFollower>()) return;
    auto* const follower = client.object()->add<FieldFollower>();
    client.SubscribePacket(follower, &FieldFollower::onBattleState, true);
}

} // namespace game
