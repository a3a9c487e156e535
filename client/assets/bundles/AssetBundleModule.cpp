/*
 * Sets up the bundle manager, offers it to other parts through two static hooks, and runs the
 * download of what is missing. DoInit has to come before the downloads, which go straight to
 * _bundleMgr. The data status and the list of bundles on this device are static state in
 * AssetBundleUtil, which the manager works on too. When a bundle has been loaded, an event reaches
 * the callbacks registered under its name. DoRelease takes the hooks back before it releases the
 * manager and the bundles.
 */
#include "client/assets/bundles/AssetBundleModule.h"

#include <fcntl.h>
#include <sys/file.h>

#include "client/app/loading/SceneType.h"
#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/assets/bundles/AssetBundleManager.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/data/SpriteAtlasModule.h"
#include "client/assets/download/HopelessDownloadException.h"
#include "client/net/session/Session.h"
#include "core/log/Logger.h"
#include "core/tools/FileDescriptor.h"
#include "engine/assets/Assets.h"
#include "engine/device/Folders.h"
#include "engine/templates/FieldSetter.h"

namespace game {

// DoInit reads the server status of this module, so it has to be ready first.
std::vector<const Type*> AssetBundleModule::RequiredModules() {
    return {&typeOf<VersionCheckModule>()};
}

Routine AssetBundleModule::DoInit(TaskToken) {
    try {
        // The scan marks the assets that are already here, so it runs before the manager gets the
        // list. It also creates the folder and deletes old files; any error of the file system in
        // this is passed on as noRoom.
        AssetBundleUtil::BuildAssetBundleCachedList();
    } catch (const std::filesystem::filesystem_error& e) {
        Logger::Exception(e);
        throw HopelessDownloadException(HopelessDownloadException::noRoom);
    }
    auto* const manager = object()->add<AssetBundleManager>();
    manager->Initialize(AssetBundleUtil::GroupUrls(), AssetBundleUtil::AssetUrls(),
                        VersionCheckModule::serverstatus().OdrSetting);
    _bundleMgr = manager;
    // The captured reference is tested at each call, so without a manager the answer is none.
    SpriteAtlasModule::findBundle = [bundles = _bundleMgr](const std::string& name) {
        return bundles ? bundles->GetLoadedAssetBundle(name) : nullptr;
    };
    Assets::bundleOf = [bundles = Ref(manager)](std::string& path) {
        return bundles ? bundles->GetBundleOfAsset(path) : nullptr;
    };
    FieldSetter::leavesOutNewer = !AssetBundleUtil::AssetUrls().empty();
    co_return;
}

// Only looks through the files again: the manager and the hooks from DoInit stay as they are.
Routine AssetBundleModule::ReInit() {
    AssetBundleUtil::BuildAssetBundleCachedList();
    co_return;
}

void AssetBundleModule::DoRelease() {
    SpriteAtlasModule::findBundle = nullptr;
    Assets::bundleOf = nullptr;
    FieldSetter::leavesOutNewer = false;
    if (_bundleMgr) _bundleMgr->Release();
    AssetBundleUtil::Release();
}

void AssetBundleModule::OnBattleStageRelease(SceneType nextSceneType, const FieldData* nextFieldData) {
    const bool toCharacters =
        nextSceneType == SceneType::SelectScene || nextSceneType == SceneType::CreateScene;
    if (toCharacters) UnloadAssetBundle("loginanimation", true, true);
    ModuleBase::OnBattleStageRelease(nextSceneType, nextFieldData);
}

void AssetBundleModule::UnloadAssetBundle(const std::string& bundleName, bool force,
                                          bool unloadAllLoadedObject) {
    if (_bundleMgr) _bundleMgr->UnloadAssetBundle(bundleName, force, unloadAllLoadedObject);
}

// The order counts. The manager refers to lists inside the data status, so the modules go before
// StaticInit drops it. StaticInit also sets IsOutdated back, so a second call does nothing.
void AssetBundleModule::ForgetOutdated() {
    if (!AssetBundleUtil::IsOutdated) return;
    for (Bundle* const each : Bundle::all()) each->unload(false); // the heroes of the title screen are here
    ModuleManager::ReleaseAllModules(); // they keep what they have loaded from bundles
    Session::release();                 // it hears the server through one of them
    AssetBundleUtil::StaticInit();
}

void AssetBundleModule::ClearAllCached() {
    AssetBundleUtil::ClearAllCached();
}

// --- Who waits for a bundle ---

void AssetBundleModule::RegisterCallback(const std::string& bundleName, const BundleCallback& callback) {
    bundleLoadedCallbacks_.emplace_back(bundleName, callback);
}
// Compares the pointers, not the functions: pass the same shared pointer that was registered, or a
// copy of it.
void AssetBundleModule::UnregisterCallback(const BundleCallback& callback) {
    std::erase_if(bundleLoadedCallbacks_, [&](const auto& each) { return each.second == callback; });
}

void AssetBundleModule::onCreate() {
    listen(AssetBundleDB::loaded, [this](const std::string& bundleName) {
        // The copy also keeps the functions alive. A callback removed during this round is still
        // called in it, and one added now waits for the next load.
        const auto all = bundleLoadedCallbacks_; // one may take itself away
        for (const auto& [name, callback] : all) {
            if (name == bundleName) (*callback)(bundleName);
        }
    });
}

// --- Downloads ---

Task<int64_t> AssetBundleModule::CalcDownloadSize(AssetDownloadOption option) {
    return _bundleMgr->CalcDownloadSize(option);
}

// Another client of this player writes the same files: it may finish first.
static Routine waitForTurn(const FileDescriptor* turn, TaskToken taskToken) {
    // When the lock file could not be opened, it counts as this client's turn, and the download
    // goes on without a lock. LOCK_NB makes flock return at once, so the game keeps running
    // between the tries.
    const auto isMine = [turn] { return turn->get() < 0 || flock(turn->get(), LOCK_EX | LOCK_NB) == 0; };
    if (isMine()) co_return;
    Logger::Log("Another client brings the game up to date");
    while (!isMine()) {
        taskToken.ThrowIfCancellationRequested();
        co_await realSeconds(0.5);
    }
    // After a wait, the bundles that the other client has finished are found here and need no
    // second download. Without a wait, the list from before still holds.
    AssetBundleUtil::BuildAssetBundleCachedList();
}

Routine AssetBundleModule::DownloadAssetBundles(AssetDownloadOption option, TaskToken taskToken) {
    const std::filesystem::path file = Folders::data / "patch.lock";
    // The lock belongs to the open descriptor, so this has to live until the end of the routine.
    const FileDescriptor turn(open(file.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600));
    co_await waitForTurn(&turn, taskToken);
    // Has to come before the size is calculated, so that the size and the download see the same
    // setting.
    if (AssetUrl* const story = AssetBundleUtil::AssetUrls().find("story")) story->SetAdditional();
    const int64_t size = co_await _bundleMgr->CalcDownloadSize(option);
    if (!AssetBundleUtil::HasRoomFor(size)) {
        throw HopelessDownloadException(HopelessDownloadException::noRoom);
    }
    // A failed pass is reported to the token and tried again after a second, without a limit. Only
    // a pass without errors, a cancellation or an exception ends the loop.
    for (;;) {
        taskToken.ThrowIfCancellationRequested();
        const DownloadResult result = co_await _bundleMgr->DownloadAssetBundles(option);
        if (!result.HasError()) break;
        Logger::Warning(result.ToString());
        taskToken.OnDownloadError(result);
        co_await realSeconds(1);
    }
    Logger::Log("DownloadAssetBundles completed");
    // A failure to delete is ignored, as the bundles themselves are complete by now.
    std::error_code ignored;
    remove_all(AssetBundleUtil::GroupBaseFolder(), ignored); // what an interrupted patch has left
    _bundleMgr->OnInitialPatchCompleted();
}

void AssetBundleModule::AddHandler(IDownloadStatusHandler* handler) {
    AssetBundleDownloadQueue::AddHandler(handler);
}

void AssetBundleModule::RemoveHandler(IDownloadStatusHandler* handler) {
    AssetBundleDownloadQueue::RemoveHandler(handler);
}

} // namespace game
