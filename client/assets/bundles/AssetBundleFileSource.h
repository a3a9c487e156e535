#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <utility>

#include "client/assets/bundles/IAssetBundleFileSource.h"

namespace game {

// A bundle that has a file of its own. Held by std::shared_ptr.
class AssetBundleFileSource : public IAssetBundleFileSource,
                              public std::enable_shared_from_this<AssetBundleFileSource> {
public:
    AssetBundleFileSource(std::filesystem::path path, std::string name, std::string hash)
        : path_(std::move(path)), name_(std::move(name)), hash_(std::move(hash)) {}

    const std::string& BundleName() const override { return name_; }
    const std::string& Hash() const override { return hash_; }
    Bundle* LoadBundle() override;
    Task<Ref<Bundle>> LoadBundleAsync() override { return load(shared_from_this()); }
    void Delete() override {}
    void Release(bool unloadLoadedObject) override;
    void Examine(const AssetFiles& files) override;

protected:
    virtual void onDamaged() {}

    const std::filesystem::path path_;

private:
    static Task<Ref<Bundle>> load(std::shared_ptr<AssetBundleFileSource> self);

    const std::string name_;
    const std::string hash_;
    Ref<Bundle> bundle_;
};

// One that came with the program.
using AssetBundleFileSourceEmbeded = AssetBundleFileSource;

// One that was downloaded. A damaged file does not count any more, so it is downloaded again.
class AssetBundleFileSourceSingleFile : public AssetBundleFileSource {
public:
    AssetBundleFileSourceSingleFile(std::filesystem::path path, std::string name, std::string hash);

    const int64_t Length; // in bytes; 0 unless the operators want it to be read

    void Delete() override;

private:
    void onDamaged() override;
};

} // namespace game
