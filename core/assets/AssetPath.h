#pragma once

#include <string>
#include <utility>

namespace game {

// A reference to an asset by its path. An empty path is no asset.
class AssetPath {
public:
    AssetPath() = default;
    explicit AssetPath(std::string path) : path_(std::move(path)) {}

    const std::string& path() const { return path_; }

    bool operator==(const AssetPath&) const = default;

private:
    std::string path_;
};

class TexturePath : public AssetPath {
public:
    using AssetPath::AssetPath;
};

class ResourcePath : public AssetPath {
public:
    using AssetPath::AssetPath;
};

} // namespace game
