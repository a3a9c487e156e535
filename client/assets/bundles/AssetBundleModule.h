#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/assets/bundles/IAssetBundleManager.h"
#include "client/assets/download/AssetDownloads.h"

namespace game {

// The way to the bundles of the game's assets, and their downloads.
class AssetBundleModule : public ModuleBase<AssetBundleModule>, public AssetDownloads {
public:
    void onCreate() override;
    Routine DoInit(TaskToken) override;
    Routine ReInit() override;
    void DoRelease() override;
    std::vector<const Type*> RequiredModules() override;
    void OnBattleStageRelease(SceneType nextSceneType, const FieldData* nextFieldData) override;

    // None until the module is set up.
    IAssetBundleManager* GetBundleMgr() const { return _bundleMgr; }

    Task<int64_t> CalcDownloadSize(AssetDownloadOption option) override;
    Routine DownloadAssetBundles(AssetDownloadOption option, TaskToken taskToken) override;
    void AddHandler(IDownloadStatusHandler* handler) override;
    void RemoveHandler(IDownloadStatusHandler* handler) override;

    // Each of them is called whenever its bundle has been loaded, as often as it is registered.
    using BundleCallback = std::shared_ptr<const std::function<void(const std::string& bundleName)>>;
    void RegisterCallback(const std::string& bundleName, const BundleCallback& callback);
    void UnregisterCallback(const BundleCallback& callback); // for all bundles

    void UnloadAssetBundle(const std::string& bundleName, bool force, bool unloadAllLoadedObject);
    // After the servers have changed their files: the title screen begins as in a new start, all modules go.
    static void ForgetOutdated();
    // Deletes all that was downloaded.
    static void ClearAllCached();

private:
    Ref<IAssetBundleManager> _bundleMgr;
    std::vector<std::pair<std::string, BundleCallback>> bundleLoadedCallbacks_;
};

} // namespace game
