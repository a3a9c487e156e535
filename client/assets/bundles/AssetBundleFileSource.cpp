#include "client/assets/bundles/AssetBundleFileSource.h"

#include "client/app/status/VersionCheckModule.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/download/AssetBundleDownloadQueue.h"
#include "core/log/Logger.h"

namespace game {

Bundle* AssetBundleFileSource::LoadBundle() {
    if (!bundle_) {
        bundle_ = Bundle::open(path_);
        if (!bundle_) onDamaged();
    }
    return bundle_;
}

Task<Ref<Bundle>> AssetBundleFileSource::load(std::shared_ptr<AssetBundleFileSource> self) {
    if (self->bundle_) co_return self->bundle_;
    const Ref<Bundle> bundle = co_await Bundle::openLater(self->path_);
    if (self->bundle_) { // somebody was quicker
        if (bundle) bundle->unload(true);
    } else if (bundle) {
        self->bundle_ = bundle;
    } else {
        self->onDamaged();
    }
    co_return self->bundle_;
}

void AssetBundleFileSource::Release(bool unloadLoadedObject) {
    if (bundle_) bundle_->unload(unloadLoadedObject);
    bundle_ = nullptr;
}

void AssetBundleFileSource::Examine(const AssetFiles& files) {
    if (!bundle_ || &bundle_->files() != &files) return;
    try {
        BundleFiles(path_).check();
    } catch (const std::exception& e) {
        Logger::Error(path_.string() + " has to come again: " + e.what());
        onDamaged();
    }
}

// --- Downloaded ---

static int64_t readLength(const std::filesystem::path& path) {
    const bool isWanted = VersionCheckModule::serverstatus().OdrSetting.ReadFileLength;
    return isWanted ? static_cast<int64_t>(file_size(path)) : 0;
}

AssetBundleFileSourceSingleFile::AssetBundleFileSourceSingleFile(std::filesystem::path path, std::string name,
                                                                 std::string hash)
    : AssetBundleFileSource(std::move(path), std::move(name), std::move(hash)), Length(readLength(path_)) {}

void AssetBundleFileSourceSingleFile::Delete() {
    AssetBundleUtil::DeleteAssetBundleFile(path_);
}

void AssetBundleFileSourceSingleFile::onDamaged() {
    AssetBundleUtil::DeleteAssetBundleCheckFile(path_);
    if (!exists(path_)) AssetBundleUtil::IsOutdated = true; // another client has brought newer ones
    if (!AssetBundleUtil::HasDataStatus()) return;
    AssetUrl* const asset = AssetBundleUtil::AssetUrls().find(BundleName());
    if (!asset) return;
    const auto comesAgain = [](AssetUrl& url) {
        url.SetDownloaded(false);
        AssetBundleDownloadQueue::Forget(url);
    };
    comesAgain(*asset);
    for (auto& [name, group] : AssetBundleUtil::GroupUrls()) { // it may come with its pack
        const std::string* const packed = group.assetHashes.find(BundleName());
        if (packed && *packed == Hash()) comesAgain(group);
    }
}

} // namespace game
