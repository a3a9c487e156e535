#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/json/JsonMembers.h"

namespace game {

// A bundle of assets that can be downloaded, and whether it still has to be.
class AssetUrl {
public:
    std::string name;
    std::string url;
    std::string hash;                      // of its content: a cached file with another one is outdated
    uint32_t crc = 0;                      // not checked
    int64_t size = 1;                      // of the download, in bytes
    bool additional = false;               // left out of the first patch
    std::vector<std::string> dependencies; // bundles that are loaded before this one
    std::string localPath;                 // where it lies on the device, if it was made for a local file
    JSON_MEMBERS(name, url, hash, crc, size, additional, dependencies)

    AssetUrl() = default;
    explicit AssetUrl(std::string localPath) : localPath(std::move(localPath)) {}

    const std::string& GetLocalPath() const { return localPath; }
    // It was found in the cache, or has arrived. False when what has arrived is of no use.
    void SetDownloaded(bool isHere = true) { isDownloaded_ = isHere; }
    bool IsDownloaded() const { return isDownloaded_; }
    void SetAdditional() { additional = true; }
    bool ShouldBeDownloaded() const { return !isDownloaded_ && !additional; }

private:
    bool isDownloaded_ = false;
};

// A pack that carries many bundles. Its size is exactly that of its file.
class GroupUrl : public AssetUrl {
public:
    // Each bundle in it, and the hash that it has there. A bundle whose own hash is another one is downloaded
    // by itself.
    Dictionary<std::string, std::string> assetHashes;
    JSON_MEMBERS_AFTER(AssetUrl, assetHashes)

    using AssetUrl::AssetUrl;
};

// Everything that belongs to one version of the data: a JSON file. Whoever downloads keeps references to the
// entries, so none is added once the record is in use.
class DataStatus {
public:
    int32_t dataVersion = 0;
    std::string engineVersion = "2019";       // which made the bundles; not checked
    Dictionary<std::string, GroupUrl> groups; // by their names, as are the assets
    Dictionary<std::string, AssetUrl> assets;
    JSON_MEMBERS(dataVersion, engineVersion, groups, assets)
};

} // namespace game
