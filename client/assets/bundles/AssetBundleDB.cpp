#include "client/assets/bundles/AssetBundleDB.h"

#include <chrono>

#include "client/app/reports/ErrorLineChecker.h"

namespace game {

static AssetBundleKeepLevel keepLevelOf(const std::string& name) {
    const bool goes = name.starts_with("cab_") || name.starts_with("map_");
    return goes ? AssetBundleKeepLevel::None : AssetBundleKeepLevel::KeepAlways;
}

AssetBundleDB::AssetBundleDB(const AssetUrl& assetUrl, std::shared_ptr<IAssetBundleFileSource> fileSource)
    : keepLevel(keepLevelOf(assetUrl.name)), assetUrl_(assetUrl), fileSource_(std::move(fileSource)) {}

void AssetBundleDB::Load() {
    using Clock = std::chrono::steady_clock;
    if (bundle_ || !fileSource_) return;
    ErrorLineChecker guard("AssetBundleDB", "Load", assetBundleName());
    const auto begin = Clock::now();
    bundle_ = fileSource_->LoadBundle();
    guard.Check("bundle", bundle_.get());
    loadFromFileTime = std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now() - begin).count();
    guard.Complete();
    if (bundle_) loaded(assetBundleName());
}

void AssetBundleDB::Unload(bool force, bool unloadAllLoadedObject) {
    if (!force && keepLevel == AssetBundleKeepLevel::KeepAlways) return;
    if (fileSource_) fileSource_->Release(unloadAllLoadedObject);
    bundle_ = nullptr;
}

} // namespace game
