#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "client/app/status/DataStatus.h"
#include "client/assets/download/DownloadResult.h"
#include "core/assets/AssetGroupDefinition.h"
#include "core/text/TextUtil.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Texture.h"
#include "engine/objects/Scenes.h"

namespace game {

class OdrSetting;

// The bundles of the game's assets: brings them to this device and loads from them. A component.
//
// An asset is named by its path below the asset root, "Icon/Etc/coin.png", or withFullPath by its whole name
// in the bundle. A bundle or an asset that is not there gives none.
class IAssetBundleManager {
public:
    // The two lists belong to the data status, which stays for as long as this is used.
    virtual void Initialize(Dictionary<std::string, GroupUrl>& groups,
                            Dictionary<std::string, AssetUrl>& assets, const OdrSetting& odrSetting) = 0;
    virtual void Release() = 0;
    virtual void OnInitialPatchCompleted() = 0;

    // --- Downloads. A size is in bytes, of what is missing ---
    virtual Task<int64_t> CalcDownloadSize(AssetDownloadOption option) = 0;
    virtual Task<int64_t> CalcDownloadSize(std::vector<std::string> bundleNames) = 0;
    virtual Task<DownloadResult> DownloadAssetBundles(AssetDownloadOption option) = 0;
    // Downloads what is missing of these bundles and of those that they depend on. It loads none.
    virtual Routine MakeReady(std::vector<std::string> bundleNames) = 0;

    // --- Bundles ---
    virtual bool HasBundlesLoaded(const std::vector<std::string>& bundleNames) = 0;
    // Loads it when needed, after those that it depends on.
    virtual Bundle* GetLoadedAssetBundle(const std::string& bundleName) = 0;
    // Most bundles stay unless it is forced.
    virtual void UnloadAssetBundle(const std::string& bundleName, bool force, bool unloadAllLoadedObject) = 0;

    // --- Assets ---
    template <class T>
    T* LoadAsset(const std::string& bundleName, const std::string& assetName, bool withFullPath = false) {
        if (bundleName.empty() || assetName.empty()) return nullptr;
        Bundle* const bundle = GetLoadedAssetBundle(bundleName);
        return bundle ? bundle->load<T>(nameInBundle(assetName, withFullPath)) : nullptr;
    }
    // Downloads the bundle first when it is not here. Reads the asset on another thread.
    template <class T>
    Task<Ref<T>> LoadAssetAsync(std::string bundleName, std::string assetName, bool withFullPath = false) {
        return loadLater<T>(Ref(this), std::move(bundleName), std::move(assetName), withFullPath);
    }
    virtual Texture* LoadSprite(const std::string& bundleName, const std::string& assetName) = 0;
    // Waits until the scene is there. None at once when no such bundle of scenes is here.
    virtual Task<Ref<Scene>> LoadLevelAsync(std::string bundleName, std::string levelName,
                                            bool isAdditive) = 0;
    // Before and after scenes are loaded.
    virtual void PreSceneLoadProcess() {}
    virtual void PostSceneLoadProcess() {}

protected:
    ~IAssetBundleManager() = default;

    static std::string nameInBundle(const std::string& assetName, bool withFullPath) {
        return withFullPath ? assetName : "assets/data/" + toLower(assetName);
    }

private:
    template <class T>
    static Task<Ref<T>> loadLater(Ref<IAssetBundleManager> manager, std::string bundleName,
                                  std::string assetName, bool withFullPath) {
        if (bundleName.empty() || assetName.empty()) co_return nullptr;
        std::vector<std::string> names{bundleName};
        co_await manager->MakeReady(std::move(names));
        Bundle* const bundle = manager ? manager->GetLoadedAssetBundle(bundleName) : nullptr;
        if (!bundle) co_return nullptr;
        const Ref<T> asset = co_await bundle->template loadLater<T>(nameInBundle(assetName, withFullPath));
        co_return asset;
    }
};

} // namespace game
