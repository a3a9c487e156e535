#include "client/assets/bundles/AssetBundleModule.h"

#include "client/app/loading/SceneType.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/assets/bundles/AssetBundleManager.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/data/SpriteAtlasModule.h"
#include "core/log/Logger.h"
#include "engine/assets/Assets.h"

namespace game {

std::vector<const Type*> AssetBundleModule::RequiredModules() {
    return {&typeOf<VersionCheckModule>()};
}

Routine AssetBundleModule::DoInit(TaskToken) {
    AssetBundleUtil::BuildAssetBundleCachedList();
    auto* const manager = object()->add<AssetBundleManager>();
    manager->Initialize(AssetBundleUtil::GroupUrls(), AssetBundleUtil::AssetUrls(),
                        VersionCheckModule::serverstatus().OdrSetting);
    _bundleMgr = manager;
    SpriteAtlasModule::findBundle = [bundles = _bundleMgr](const std::string& name) {
        return bundles ? bundles->GetLoadedAssetBundle(name) : nullptr;
    };
    Assets::bundleOf = [bundles = Ref(manager)](std::string& path) {
        return bundles ? bundles->GetBundleOfAsset(path) : nullptr;
    };
    co_return;
}

Routine AssetBundleModule::ReInit() {
    AssetBundleUtil::BuildAssetBundleCachedList();
    co_return;
}

void AssetBundleModule::DoRelease() {
    SpriteAtlasModule::findBundle = nullptr;
    Assets::bundleOf = nullptr;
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

void AssetBundleModule::ClearAllCached() {
    AssetBundleUtil::ClearAllCached();
}

// --- Downloads ---

Task<int64_t> AssetBundleModule::CalcDownloadSize(AssetDownloadOption option) {
    return _bundleMgr->CalcDownloadSize(option);
}

Routine AssetBundleModule::DownloadAssetBundles(AssetDownloadOption option, TaskToken taskToken) {
    if (AssetUrl* const story = AssetBundleUtil::AssetUrls().find("story")) story->SetAdditional();
    for (;;) {
        taskToken.ThrowIfCancellationRequested();
        const DownloadResult result = co_await _bundleMgr->DownloadAssetBundles(option);
        if (!result.HasError()) break;
        Logger::Warning(result.ToString());
        taskToken.OnDownloadError(result);
        co_await realSeconds(1);
    }
    Logger::Log("DownloadAssetBundles completed");
    _bundleMgr->OnInitialPatchCompleted();
}

void AssetBundleModule::AddHandler(IDownloadStatusHandler* handler) {
    AssetBundleDownloadQueue::AddHandler(handler);
}

void AssetBundleModule::RemoveHandler(IDownloadStatusHandler* handler) {
    AssetBundleDownloadQueue::RemoveHandler(handler);
}

} // namespace game
