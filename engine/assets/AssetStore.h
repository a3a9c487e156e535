#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/loop/Task.h"

namespace game {

// Loads assets from some files, each only once. A path may leave out the extension, and its letter case does
// not count. What is missing or of another kind gives none, and so does a damaged file, with a log line.
class AssetStore : public Object {
public:
    explicit AssetStore(std::shared_ptr<const AssetFiles> files) : files_(std::move(files)) {}

    template <class T>
    T* load(std::string_view path) {
        return static_cast<T*>(load(kindOf<T>, path));
    }
    // One that belongs to the caller, and stays when the store goes.
    template <class T>
    std::unique_ptr<T> loadOwn(std::string_view path) {
        return std::unique_ptr<T>(static_cast<T*>(loadOwn(kindOf<T>, path).release()));
    }
    // All of that kind in a folder and further below, in alphabetical order.
    template <class T>
    std::vector<T*> loadAll(std::string_view folder) {
        std::vector<T*> all;
        for (const std::string& name : files_->namesBelow(folder)) {
            if (T* asset = load<T>(name)) all.push_back(asset);
        }
        return all;
    }
    // Reads it on another thread. None also when the store goes meanwhile.
    template <class T>
    Task<Ref<T>> loadLater(std::string path) {
        return loadLater<T>(Ref(this), std::move(path));
    }

    const AssetFiles& files() const { return *files_; }
    // For another thread, which may use them longer than the store is there.
    const std::shared_ptr<const AssetFiles>& sharedFiles() const { return files_; }

protected:
    // Takes out all that was loaded.
    std::vector<std::unique_ptr<Asset>> release();

private:
    // How a class of assets reads a file and is made from what that holds.
    struct Kind {
        std::span<const std::string_view> extensions;
        std::shared_ptr<void> (*read)(const AssetFile& file);
        std::unique_ptr<Asset> (*make)(void* content);
    };
    template <class T>
    static std::shared_ptr<void> read(const AssetFile& file) {
        return std::make_shared<decltype(T::read(file))>(T::read(file));
    }
    template <class T>
    static std::unique_ptr<Asset> make(void* content) {
        using Content = decltype(T::read(std::declval<const AssetFile&>()));
        auto& whole = *static_cast<Content*>(content);
        if constexpr (std::is_constructible_v<T, Content>) {
            return std::make_unique<T>(std::move(whole));
        } else { // data, which has its defaults first
            auto asset = std::make_unique<T>();
            asset->set(whole);
            return asset;
        }
    }
    template <class T>
    inline static constexpr Kind kindOf{T::extensions, &read<T>, &make<T>};

    using Key = std::pair<const Kind*, std::string>;
    using Files = std::shared_ptr<const AssetFiles>;

    template <class T>
    static Task<Ref<T>> loadLater(Ref<AssetStore> store, std::string path) {
        const Ref<Asset> asset = co_await loadLater(std::move(store), &kindOf<T>, std::move(path));
        co_return static_cast<T*>(asset.get());
    }
    static Task<Ref<Asset>> loadLater(Ref<AssetStore> store, const Kind* kind, std::string path);
    Asset* load(const Kind& kind, std::string_view path);
    std::unique_ptr<Asset> loadOwn(const Kind& kind, std::string_view path) const;

    // They give none after a failure, which is remembered.
    static std::shared_ptr<void> readContent(const Kind* kind, const Files& files, const std::string& name);
    static std::unique_ptr<Asset> make(const Key& key, const std::shared_ptr<void>& content);
    Asset* keep(const Key& key, const std::shared_ptr<void>& content);

    Files files_;
    std::map<Key, std::unique_ptr<Asset>> loaded_;
};

} // namespace game
