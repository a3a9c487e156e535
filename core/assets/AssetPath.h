#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

namespace game {

class ISynchronizer;
class JsonReader;
class JsonWriter;
class Material;
class Sprite;

// A reference to an asset by its path below the asset root ("Icon/Etc/coin.png"), and the bundle that holds
// it. An empty path is no asset. A small handle to texts that never change: copies share them, on all
// threads. Equal when the paths are the same text, whatever kind of asset they name.
class AssetPath {
public:
    AssetPath() = default;
    explicit AssetPath(std::string path) { Set(std::move(path)); }

    // Throws ArgumentException for a path that lies directly in a group of folders (see
    // parseBundleNameAndAssetName) and has no file extension.
    void Set(std::string path);
    // For an asset that lies in another bundle than its path tells.
    void SetFullpath(std::string bundle, std::string fullpath);

    const std::string& path() const { return data().path; }
    // Lower-case; empty for a path without a folder.
    const std::string& bundle() const { return data().bundle; }
    // The asset's name in its bundle.
    const std::string& assetname() const { return data().assetname; }
    // The same in every program that exchanges paths.
    int32_t hashcode() const;

    bool isEmpty() const { return path().empty() || assetname().empty(); }
    explicit operator bool() const { return data_ != nullptr; }

    friend bool operator==(const AssetPath& a, const AssetPath& b) {
        return a.data_ == b.data_ || a.path() == b.path();
    }

    void sync(ISynchronizer& s);
    void ReadJson(JsonReader& reader);
    void WriteJson(JsonWriter& writer) const;

    // A bundle is named after the path's first folder, or its first two in a group whose folders or files are
    // bundles of their own (AssetBundleSetting). The asset's name is all that follows.
    static void parseBundleNameAndAssetName(std::string_view path, std::string& bundle,
                                            std::string& assetname);
    // Puts '_' for every '-' and '&'.
    static void FixBundleName(std::string& s);
    // Parses the path again when its bundle name cannot be one. Tells whether it did.
    static bool FixInvalidBundle(AssetPath& assetPath);

protected:
    // What the engine loaded last for a path.
    struct Loaded {
        std::shared_ptr<void> object;
        std::string varient;
    };
    struct Data {
        std::string path;
        std::string bundle;
        std::string assetname;
        mutable std::unique_ptr<Loaded> loaded; // only the main thread uses it
    };

    const Data& data() const { return data_ ? *data_ : none(); }
    std::string describe(const char* kind) const;

    std::shared_ptr<const Data> data_; // null for an empty path

private:
    void set(std::string path, std::string bundle, std::string assetname);

    static const Data& none();
};

// A model, effect or other object.
class ResourcePath : public AssetPath {
public:
    using AssetPath::AssetPath;
    std::string ToString() const { return describe("[ResourcePath]"); }
};

class TexturePath : public AssetPath {
public:
    using AssetPath::AssetPath;
    static TexturePath Create(std::string str) { return TexturePath(std::move(str)); }
    std::string ToString() const { return describe("[TexturePath]"); }

    // The image loaded last for this path and kept here for all its copies; null when that was another
    // variant. Main thread only.
    std::shared_ptr<Sprite> getSprite(std::string_view varient) const;
    void setSprite(std::shared_ptr<Sprite> spr, std::string_view varient) const;
};

class MaterialPath : public AssetPath {
public:
    using AssetPath::AssetPath;
    std::string ToString() const { return describe("[MaterialPath]"); }

    // As the image of a TexturePath.
    std::shared_ptr<Material> getMaterial() const;
    void setMaterial(std::shared_ptr<Material> mat) const;
};

class SoundPath : public AssetPath {
public:
    using AssetPath::AssetPath;
    std::string ToString() const { return describe("[SoundPath]"); }

    // Whether it lies in a voice bundle.
    bool isVoice() const;
};

// Compares paths by the asset they lead to: also equal when bundle and name in the bundle are. Serves hash
// tables as hash and as comparison.
struct AssetPathComparer {
    bool operator()(const AssetPath& x, const AssetPath& y) const;
    std::size_t operator()(const AssetPath& path) const;
};

} // namespace game

template <std::derived_from<game::AssetPath> Path>
struct std::hash<Path> {
    std::size_t operator()(const Path& path) const { return std::hash<std::string>()(path.path()); }
};
