/*
 * Carries out the change from one scene to the next behind the loading picture. StartLoad ends the
 * old battle and starts one coroutine, loadInternal, which picks the picture, moves the character
 * to the right server, brings and loads the map, and hides the screen once the new scene is ready.
 * The target is held in static fields that setLoadingLevel fills, so that call has to come before
 * StartLoad. run replaces a flow that is still going, and guarded holds the lock during the steps
 * and turns what they throw into a way out. During a download a second coroutine watches for
 * silence and offers the title screen.
 */
#include "client/field/loading/LoadingUI.h"

#include <algorithm>

#include "client/app/loading/UnifiedSceneManager.h"
#include "client/app/log/MYLOG.h"
#include "client/app/modules/ModuleManager.h"
#include "client/assets/bundles/AssetBundleModule.h"
#include "client/assets/download/AssetDownloads.h"
#include "client/assets/download/PatchFileStatus.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/battle/view/stage/BattleStageSelector.h"
#include "client/field/loading/FieldDataResourceHelper.h"
#include "client/field/loading/GlobalServer.h"
#include "client/field/loading/SceneLoader.h"
#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/platform/signin/LoginExceptions.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/windows/IMainUI.h"
#include "core/containers/RandomPicks.h"
#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/log/StepTime.h"
#include "core/random/MersenneTwister.h"
#include "core/text/TextUtil.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/presentation/SceneTransitionTable.h"
#include "engine/assets/Assets.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(LoadingUI, Component, defaultView, sprite, additionalView, labelObject, label_front, gauge, imgs)

namespace {

// SceneLoader::begin starts the timer under this same name, so the two have to change together.
constexpr const char* timer = "SceneLoader.Time";
constexpr float patience = 30; // seconds for the server

std::shared_ptr<LockUI::LockState> lock() {
    return LockUI::Lock(300, false);
}

void log(const std::string& text) {
    MYLOG::Log("LoadingUI", text);
}

// A map lies in two scenes: the land, and the stages of the fields on it.
std::string stagesOf(const std::string& level) {
    return level + "_battlestages";
}
std::string bundleOf(const std::string& level) {
    // Level Map_001 gives the bundle map_map_001, and its stages lie in map_map_001_battlestages.
    return "map_" + toLower(level);
}

void unloadBundles(const std::string& level) {
    if (!AssetBundleModule::Instance) return;
    for (const std::string& each : {level, stagesOf(level)}) {
        AssetBundleModule::Instance->UnloadAssetBundle(bundleOf(each), false, false);
    }
}

// Removes the stages of the last map at once, so that none is taken for one of the next map.
void DestroyPrevBattleStages() {
    for (const Scene* const scene : Scenes::list()) {
        for (SceneObject* const root : scene->roots()) {
            if (root->get<BattleStage>()) root->destroyNow();
        }
    }
}

// Throws when it cannot be prepared.
bool isReady(SceneType sceneType) {
    const UnifiedSceneManager* const manager = UnifiedSceneManager::instance();
    if (!manager) return sceneType != SceneType::Battle; // a battle's comes with its stage
    // Thrown out of the wait in showScene, so the screen is not hidden there and guarded deals
    // with the failure.
    if (manager->scene && manager->scene->failure()) std::rethrow_exception(manager->scene->failure());
    return manager->loadingCompleted();
}

} // namespace

void LoadingUI::setLoadingLevel(SceneType sceneType, const std::string& level, const FieldData* fieldData,
                                const std::string& globalServerAddr) {
    // A running flow reads some of these again late, such as the address and the level whose
    // bundles are released, so change them only when StartLoad follows at once.
    LoadingSceneType = sceneType;
    LoadingLevel = level;
    LoadingFieldData = fieldData;
    GlobalServerAddr = globalServerAddr;
}

// --- The flow ---

void LoadingUI::StartLoad() {
    FieldBattleSceneParam::CheckOutGoToBattle();
    SceneLoader::endBattle(LoadingSceneType, LoadingFieldData, false);
    run(loadInternal(LoadingSceneType, LoadingLevel));
}
void LoadingUI::finishLoad() {
    // On a restart the land and stages are loaded already, so just the last step runs: wait until
    // the battle is ready, then hide the screen. It replaces a flow that was still going.
    if (object()->activeSelf()) run(showScene(SceneType::Battle));
}

// Stops loading a battle because another one is about to begin. The loading screen stays.
void LoadingUI::giveUpBattle() {
    if (!flow_ || LoadingSceneType != SceneType::Battle) return;
    // A stopped flow does not reach the end of guarded, so the offer and the lock have to be given
    // up by hand here.
    flow_.stop();
    stopOffering();
    lock_ = nullptr;
    SceneLoader::endBattle(LoadingSceneType, LoadingFieldData, false);
}

void LoadingUI::run(Routine steps) {
    // The old flow goes first, then the question it may have left open. A lock it still held stays
    // in lock_ until guarded puts a new one there.
    flow_.stop();
    stopOffering();
    flow_ = startForLife(guarded(std::move(steps)));
}
Routine LoadingUI::guarded(Routine steps) {
    lock_ = lock();
    try {
        co_await steps;
    } catch (const LoginPlatformException&) {
        // The player has read the message, and goes back to his field.
        BattleStageSelector::fieldId.clear();
    } catch (const std::exception& e) {
        Logger::Exception(e);
        // LoadBattle drops a field whose id is still marked here, so without this the same field
        // could not be tried again.
        BattleStageSelector::fieldId.clear();
        // Runs apart from flow_, so this flow can end and free the lock below without waiting for
        // the player to close the message.
        startForLife(SceneLoader::leadToTitle(e.what()));
    }
    // Reached after success and after both handlers, which is why neither of them cleans up
    // itself.
    stopOffering();
    lock_ = nullptr;
}

Routine LoadingUI::loadInternal(SceneType sceneType, std::string level) {
    if (IMainUI::instance) IMainUI::instance->SetChatWindowActive(true);
    // setTransition has to stand first: it shows the picture and tip of the place for other scenes
    // too, and behind the comparison it would be skipped for them.
    const bool usesDefault = !setTransition() && sceneType == SceneType::Battle;
    if (usesDefault && !imgs.empty()) {
        GUIHelper::setSprite(sprite, ContainerExtention::Pick(imgs, MersenneTwister::instance));
    }
    GUIHelper::setValue(gauge, 0);
    // Modules that have failed are started again in the login scene, so nobody waits for them there.
    if (sceneType != SceneType::LoginScene) {
        // A failed module ends the wait as well, and the load then goes on.
        co_await until([] { return ModuleManager::Initialized() || ModuleManager::HasError(); });
    }
    if (sceneType == SceneType::Battle) co_await awaitCharacter();
    co_await nextFrame();

    // returnToField does not come back normally: a new load replaces this flow, or it throws. So
    // the steps below run only after the server change has succeeded.
    if (!co_await GlobalServer::ProcessGlobalServerConnection(sceneType, GlobalServerAddr)) {
        co_await returnToField();
    }
    setProgress(0.1f);
    log("start");
    co_await nextFrame();
    // Has to happen before the new scenes come, because LoadLevel later takes the presence of a
    // stage as proof that the new map has one.
    DestroyPrevBattleStages();
    if (sceneType == SceneType::LoginScene) {
        co_await LoadLoginScene(level);
    } else {
        co_await LoadLevel(level);
    }
    if (TestLoadingPause) co_await until([] { return Input::wentDown(Key::escape); });
    co_await showScene(sceneType);
}

// The server names the field before its answer with the character has come.
Routine LoadingUI::awaitCharacter() {
    const double end = FrameLoop::realTime() + patience;
    co_await until([end] { return Session::getTeamInfo() || FrameLoop::realTime() > end; });
    // The wait ends for either of two reasons, so the character is looked up again to tell an
    // arrival from the deadline. Started at 100 seconds, it gives up just after 130.
    if (!Session::getTeamInfo()) throw Exception("timeout");
}

// The server says where that is, and the screen stays until the character is there.
Routine LoadingUI::returnToField() {
    BattleStageSelector::fieldId.clear(); // the other one may be tried again
    FieldBattleSceneParam::GoBackToField([] {
        // The failed attempt left this flag set in GlobalServer::disconnect, and here it is taken
        // back.
        if (GameClient* const client = GameClient::Instance) client->SetDisconnectingGlobalServer(false);
        MessageWindow::ShowOk("globalserver.connectfailed");
    });
    // This is a deadline rather than a delay. When the server names the field, LoadBattle leads to
    // run, which stops this coroutine in the middle of the wait.
    co_await realSeconds(patience);
    throw Exception("timeout");
}

// Loads the title screen's scene, which needs no download.
Routine LoadingUI::LoadLoginScene(std::string level) {
    const Ref<Scene> scene = Scenes::load(level);
    if (!scene) {
        log("async is null " + level);
        throw Exception("loadlevel failed " + level);
    }
    setProgress(0.3f);
    co_await nextFrame();
    while (scene && !scene->done) {
        // Loading fills the part of the gauge from 0.3 to 1, so a scene that is half loaded shows
        // 0.65.
        setProgress(0.3f + 0.7f * scene->progress);
        co_await nextFrame();
    }
}

Routine LoadingUI::LoadLevel(std::string level) {
    co_await bringMap(level);
    StepTime::check(timer, "bundles");
    // The land comes first, and without it the load fails. The stages below are added to it.
    const Ref<Scene> scene = co_await AssetLoader::LoadLevelAsync(bundleOf(level), level, false);
    if (!scene) {
        log("async is null " + bundleOf(level) + "." + level);
        throw Exception("loadlevel failed " + level);
    }
    setProgress(0.3f);
    co_await nextFrame();
    StepTime::check(timer, "land");
    const std::string stages = stagesOf(level); // where the land has none itself
    // The result is not checked, because a map may carry its stages in the land scene. The search
    // below decides for both cases.
    co_await AssetLoader::LoadLevelAsync(bundleOf(stages), stages, true);
    if (LoadingSceneType == SceneType::Battle && !Scenes::find<BattleStage>(true)) {
        throw Exception("No stage on the map " + level);
    }
}

// --- A map that is not here yet ---

Routine LoadingUI::bringMap(std::string level) {
    // From here OnProgress feeds both the text and lastProgress_, on which offerWayBack relies. If
    // MakeReady throws, guarded calls stopOffering in place of the line below.
    AssetDownloads::get().AddHandler(this);
    offering_ = startForLife(offerWayBack());
    co_await AssetLoader::MakeReady(FieldDataResourceHelper::GetBundlesForLevel(level));
    stopOffering();
    // OnProgress has written download states into the tip's label, so the tip chosen by
    // setTransition is put back.
    showTip(tip_);
}

// Offers a way back to the title screen when nothing has arrived for a minute.
Routine LoadingUI::offerWayBack() {
    constexpr double longestPause = 60; // seconds without a byte
    for (;;) {
        // The minute starts anew on each round, so a player who declines is asked again after
        // another 60 seconds of silence.
        lastProgress_ = FrameLoop::realTime();
        co_await until([this] { return FrameLoop::realTime() - lastProgress_ > longestPause; });
        // The lock is let go while the question is open, and taken again if he wants to wait on.
        lock_ = nullptr;
        isAsking_ = true;
        const auto answer = co_await MessageWindow::ShowConfirmWindowIfAsync(true, "download.giveup");
        // Cleared before the answer is used: Load leads to stopOffering, which would otherwise
        // close a window for a question that is already answered.
        isAsking_ = false;
        if (answer == MessageWindowResultType::Yes) co_return SceneLoader::Load(SceneType::LoginScene);
        lock_ = lock();
    }
}

// Also called when nothing is on offer, as run does before each flow. The exchange closes the
// window at most once for a question, for instance when the download finishes before he answers.
void LoadingUI::stopOffering() {
    AssetDownloads::get().RemoveHandler(this);
    offering_.stop();
    if (std::exchange(isAsking_, false)) MessageWindow::CloseWnd();
}

void LoadingUI::OnProgress(const std::string&, const std::string& state, int64_t downloaded) {
    // A state that comes without bytes does not count as progress, so it cannot put off the
    // question.
    if (downloaded > 0) lastProgress_ = FrameLoop::realTime();
    if (state.empty()) return;
    labelObject->setActive(true);
    label_front->setText(patchStatusText(state));
}

Routine LoadingUI::showScene(SceneType sceneType) {
    log("loadingui step 1");
    setProgress(1);
    co_await nextFrame();
    BattleStageSelector::init();
    // The picture stays up for as long as this takes. A battle without a UnifiedSceneManager
    // counts as unfinished, any other scene without one as ready.
    co_await until([sceneType] { return isReady(sceneType); });
    // The login scene is loaded by name and not from map bundles, so it has none to release.
    if (sceneType != SceneType::LoginScene) unloadBundles(LoadingLevel);
    StepTime::end(timer, true);
    log("instance loading");
    Assets::unloadUnused();
    object()->setActive(false);
    PelandroMgr::sceneLoadComplete();
}

// --- What the player sees ---

void LoadingUI::onEnable() {
    UnifiedSceneManager::curtain = object();
    // The picture was fitted to the old screen size, so it is made again from the remembered path.
    listen(Screen::resized, [this] { showPicture(picture_); });
}

void LoadingUI::setProgress(float r) {
    log(toText(r));
    GUIHelper::setValue(gauge, r);
}

bool LoadingUI::setTransition() {
    const bool isBattle = LoadingSceneType == SceneType::Battle && LoadingFieldData;
    const std::string key =
        isBattle ? std::string(LoadingFieldData->id) : EnumUtil<SceneType>::ToString(LoadingSceneType);
    const SceneTransitionTable* const table = Data::SceneTransitionTable();
    // Rows are looked up in lower case, so LoginScene is found as loginscene. A place without a
    // row of its own takes the one named select.
    const SceneTransitionData* row = table ? table->Get(toLower(key)) : nullptr;
    if (table && !row) row = table->Get("select");

    bool isShared = false; // such a picture stands for itself
    // Must come before showTip, because getRandomOne sets isShared. A shared picture gets no tip.
    showPicture(row ? row->getRandomOne(isShared) : ResourcePath());
    showTip(row && !isShared ? row->getRandomDesc() : "");
    defaultView->setActive(!transition_);
    additionalView->setActive(transition_);
    return transition_;
}

void LoadingUI::showPicture(ResourcePath path) {
    // The path is taken by value, so that picture_ itself can be passed in when the screen is
    // resized.
    picture_ = std::move(path);
    if (transition_) transition_->destroyNow();
    // The result may be null even for a path that is given. setTransition then falls back to the
    // default view.
    transition_ = picture_.isEmpty() ? nullptr : Templates::make(picture_.path(), additionalView);
    if (!transition_) return;
    transition_->setActive(true);
    coverScreen();
}

// Covers the screen and keeps the picture's proportions. What stands on it keeps its size.
void LoadingUI::coverScreen() const {
    Image* const image = transition_ ? transition_->get<Image>() : nullptr;
    if (!image) return;
    std::vector<std::pair<SceneObject*, Vector2>> parts;
    for (SceneObject* const part : transition_->children()) {
        // Size and parent are noted and the parts moved out before the image is scaled, as they
        // would otherwise be scaled along with it. Afterwards they return with their old size.
        parts.emplace_back(part, Rect::of(*part).size());
        part->setParent(additionalView);
    }
    GUIHelper::setNativeSizeWithScale(image, false);
    for (const auto& [part, size] : parts) {
        part->setParent(transition_);
        Rect::of(*part).setSize(size);
    }
}

void LoadingUI::showTip(const std::string& key) {
    // Remembered even when it is empty, so that bringMap can restore exactly this state after a
    // download.
    tip_ = key;
    const Text tip = key.empty() ? Text() : LocalStringMgr::getString("loadingdescs", key, true);
    labelObject->setActive(!tip.empty());
    label_front->setText(tip);
}

} // namespace game
