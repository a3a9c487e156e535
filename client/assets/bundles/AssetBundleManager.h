#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "client/assets/bundles/AssetBundleDB.h"
#include "client/assets/bundles/IAssetBundleManager.h"
#include "client/assets/download/AssetBundleDownloadSystem.h"
#include "engine/objects/Component.h"

namespace game {

// Knows the bundles that are here in the version that the data status names, and loads them when they are
// asked for. Bundles of data files ("cab_") become folders, from which the tables are read.
class AssetBundleManager : public Component, public IAssetBundleManager {
public:
    void Initialize(Dictionary<std::string, GroupUrl>& groups, Dictionary<std::string, AssetUrl>& assets,
                    const OdrSetting& odrSetting) override;
    void Release() override;
    void OnInitialPatchCompleted() override { downloads_->OnInitialPatchCompleted(); }

    Task<int64_t> CalcDownloadSize(AssetDownloadOption option) override;
    Task<int64_t> CalcDownloadSize(std::vector<std::string> bundleNames) override;
    Task<DownloadResult> DownloadAssetBundles(AssetDownloadOption option) override;
    Task<DownloadResult> DownloadAssetBundles(std::vector<AssetUrl*> assetUrls);
    Routine MakeReady(std::vector<std::string> bundleNames) override;

    bool HasBundlesLoaded(const std::vector<std::string>& bundleNames) override;
    bool IsAssetBundleReady(const std::string& bundleName) const { return _assetDBs.contains(bundleName); }
    Bundle* GetLoadedAssetBundle(const std::string& bundleName) override;
    // The bundle in which the asset of a path belongs, loaded, and in place of the path its name there. None
    // when that is not here. Scenes are in "Scenes/".
    Bundle* GetBundleOfAsset(std::string& path);
    void UnloadAssetBundle(const std::string& bundleName, bool force, bool unloadAllLoadedObject) override;
    // The paths of all assets in the bundle, in lower case. Empty also for a bundle that is not here.
    std::vector<std::string> GetAllAssetPaths(const std::string& bundleName);

    Texture* LoadSprite(const std::string& bundleName, const std::string& assetName) override {
        return LoadAsset<Texture>(bundleName, assetName);
    }
    Task<Ref<Scene>> LoadLevelAsync(std::string bundleName, std::string levelName, bool isAdditive) override;

    // The folder with the files of such a bundle.
    static std::filesystem::path GetCustomAssetBundleFolder(const std::string& bundleName);

private:
    // What the store delivers counts in place of the latest.
    Dictionary<std::string, GroupUrl>& GetGroupUrls(Dictionary<std::string, GroupUrl>& latestGroupUrls);
    // Them and what they depend on, each once.
    std::vector<AssetUrl*> BuildAssetsToDownload(const std::vector<std::string>& bundleNames) const;
    // Adds bundles that have come to those that are here.
    Routine buildAssetBundleDBs(std::vector<AssetUrl*> assetUrls);
    Routine AddCustomBundle(AssetBundleDB* bundle);
    Task<std::filesystem::path> LoadCustomFromCompactedBundle(AssetBundleDB* bundle); // empty after a failure
    AssetBundleDB* find(const std::string& bundleName) const;
    Bundle* LoadBundleWithDependencies(AssetBundleDB& bundle) const;

    Dictionary<std::string, GroupUrl>* _groups = nullptr;
    Dictionary<std::string, AssetUrl>* _assets = nullptr;
    std::unique_ptr<DataStatus> builtInStatus_; // of the packs that the store delivers
    std::unique_ptr<AssetBundleDownloadSystem> downloads_;
    std::map<std::string, std::unique_ptr<AssetBundleDB>> _assetDBs;
    std::set<std::string> customBundles; // whose folders are in use
    bool registering_ = false;           // one download after the other
};

} // namespace game
