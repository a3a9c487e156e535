/*
 * Finds the file for a path, reads it and makes an asset of it. load() and loadLater() keep the
 * result under its kind and full name, so different spellings of a path lead to the same asset.
 * Reading is split from making and keeping, so that loadLater() can do it on another thread. A
 * failure is kept as null and not tried again until release().
 */
#include "engine/assets/AssetStore.h"

#include <filesystem>

#include "core/log/Logger.h"
#include "engine/assets/DamagedFiles.h"
#include "engine/loop/Background.h"
#include "engine/loop/FrameLoop.h"

namespace game {

constinit Event<const AssetFiles&> DamagedFiles::suspected;

namespace {

void logDamaged(const std::string& name, const std::exception& e) {
    Logger::Error("Cannot load the asset " + name + ": " + e.what());
}

} // namespace

Asset* AssetStore::load(const Kind& kind, std::string_view path) {
    const std::string* name = files_->find(path, kind.extensions);
    if (!name) return nullptr;
    const Key key(&kind, *name);
    const auto found = loaded_.find(key);
    return found != loaded_.end() ? found->second.get() : keep(key, readContent(&kind, files_, *name));
}

std::unique_ptr<Asset> AssetStore::loadOwn(const Kind& kind, std::string_view path) const {
    const std::string* name = files_->find(path, kind.extensions);
    return name ? make({&kind, *name}, readContent(&kind, files_, *name)) : nullptr;
}

Task<Ref<Asset>> AssetStore::loadLater(Ref<AssetStore> store, const Kind* kind, std::string path) {
    if (!store) co_return nullptr;
    // Its own share, as the store may go during the wait; `name` points into these files.
    const Files files = store->files_;
    const std::string* name = files->find(path, kind->extensions);
    if (!name) co_return nullptr;
    const Key key(kind, *name);
    const auto found = store->loaded_.find(key);
    if (found != store->loaded_.end()) co_return found->second.get();
    const std::shared_ptr<void> content = co_await inBackground(&readContent, kind, files, *name);
    co_return store ? store->keep(key, content) : nullptr;
}

std::shared_ptr<void> AssetStore::readContent(const Kind* kind, const Files& files, const std::string& name) {
    try {
        return kind->read({*files, name, files->read(name)});
    } catch (const std::exception& e) {
        logDamaged(name, e);
        // Posted, as this may run on another thread; the captured share keeps the files until
        // then.
        FrameLoop::post([files] { DamagedFiles::suspected(*files); });
        return nullptr;
    }
}

std::unique_ptr<Asset> AssetStore::make(const Key& key, const std::shared_ptr<void>& content) {
    if (!content) return nullptr;
    try {
        auto asset = key.first->make(content.get());
        asset->setName(std::filesystem::path(key.second).stem().string());
        return asset;
    } catch (const std::exception& e) {
        logDamaged(key.second, e);
        return nullptr;
    }
}

Asset* AssetStore::keep(const Key& key, const std::shared_ptr<void>& content) {
    const auto [place, isNew] = loaded_.try_emplace(key);
    // The asset already kept stays, since pointers to it may be in use; the second content is
    // dropped.
    if (isNew) place->second = make(key, content); // else somebody was quicker
    return place->second.get();
}

std::vector<std::unique_ptr<Asset>> AssetStore::release() {
    std::vector<std::unique_ptr<Asset>> assets;
    for (auto& [key, asset] : loaded_) {
        // Failures are null here and are forgotten with clear(), so those files can be tried anew.
        if (asset) assets.push_back(std::move(asset));
    }
    loaded_.clear();
    return assets;
}

} // namespace game
