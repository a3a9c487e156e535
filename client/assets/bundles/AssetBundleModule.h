#pragma once

#include <functional>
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

    void UnloadAssetBundle(const std::string& bundleName, bool force, bool unloadAllLoadedObject);
    // After the servers have changed their files: the title screen begins as in a new start, all modules go.
    static void ForgetOutdated();
    // Deletes all that was downloaded.
    static void ClearAllCached();

private:
    Ref<IAssetBundleManager> _bundleMgr;
};

} // namespace game
