/*
 * Splits an asset path into its bundle and the name inside that bundle, and keeps the texts in one
 * block that copies of a handle share. Parsing first asks FindBundleCache for a known folder,
 * works the bundle out from the group layout when there is none, and registers the folder for
 * later paths. Sync and JSON reading take bundle and name as they come, without parsing. A loaded
 * sprite or material hangs on the shared block, so copies of the handle see it too.
 */
#include "core/assets/AssetPath.h"

#include <algorithm>

#include "core/assets/FindBundleCache.h"
#include "core/generic/Exception.h"
#include "core/ids/Uid.h"
#include "core/json/JsonConverter.h"
#include "core/json/JsonMembers.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/TextUtil.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// The beginning of a path that names its bundle.
struct BundlePart {
    // Also the index of the character that ends the part: '/' after a folder, '.' after a file
    // that is its own bundle.
    std::size_t length;
    std::string bundle;
};

BundlePart bundlePart(std::string_view path, std::size_t firstFolder) {
    const AssetBundleSetting& layout = BuildSetting::currentSetting().assetBundleSetting;
    const std::string_view group = layout.IsNestedAssetPath(path);
    if (group.empty()) return {firstFolder, toLower(path.substr(0, firstFolder))};

    const std::size_t second = firstFolder + 1;
    std::size_t end = path.find('/', second);
    // Without a second folder the file is the bundle, named without its extension:
    // "Sound_BGM/Town.ogg" gives "sound_bgm_town".
    if (end == std::string_view::npos) end = path.find('.', second);
    if (end == std::string_view::npos) {
        throw ArgumentException("Asset path without a bundle: " + std::string(path));
    }
    // "Icon/Etc/coin.png" gives "icon_etc" with length 8, the index of the second '/'.
    return {end, std::string(group) + "_" + toLower(path.substr(second, end - second))};
}

// A path as JSON texts hold it.
struct PathMembers {
    std::string bundle;
    std::string assetname;
    std::string path;
    int32_t hashcode = 0; // written, but a path always has its own
    JSON_MEMBERS(bundle, assetname, path, hashcode)
};

} // namespace

const AssetPath::Data& AssetPath::none() {
    static const Data none;
    return none;
}

void AssetPath::Set(std::string path) {
    std::string bundle, assetname;
    // Parsing has to precede the moves below, which give the path away. If it throws, the handle
    // still has its old path.
    parseBundleNameAndAssetName(path, bundle, assetname);
    set(std::move(path), std::move(bundle), std::move(assetname));
}

void AssetPath::SetFullpath(std::string bundle, std::string fullpath) {
    // Here the name in the bundle is the full path, with no folder cut off.
    std::string assetname = fullpath;
    set(std::move(fullpath), std::move(bundle), std::move(assetname));
}

void AssetPath::set(std::string path, std::string bundle, std::string assetname) {
    // A new block leaves other copies on the old texts and starts with nothing loaded. For an
    // empty path, bundle and name are dropped as well.
    data_ = path.empty() ? nullptr
                         : std::make_shared<const Data>(
                               Data{std::move(path), std::move(bundle), std::move(assetname), nullptr});
}

void AssetPath::parseBundleNameAndAssetName(std::string_view path, std::string& bundle,
                                            std::string& assetname) {
    bundle.clear();
    assetname = path;
    std::string prefix;
    if (FindBundleCache::FindBundle(path, prefix, bundle)) {
        // The prefix may differ from this path in letter case; just its length is used, plus one
        // for the '/'.
        assetname.erase(0, prefix.size() + 1);
        return;
    }

    const std::size_t firstFolder = path.find('/');
    if (firstFolder == std::string_view::npos) return;
    BundlePart part = bundlePart(path, firstFolder);
    bundle = std::move(part.bundle);
    // For "Icon/Etc/coin.png" the name becomes "coin.png" and "Icon/Etc" is registered, so the
    // next path in that folder skips the layout. A part that ends at '.' is no folder and is not
    // registered.
    if (path[part.length] == '/') {
        assetname.erase(0, part.length + 1);
        FindBundleCache::RegisterBundle(path.substr(0, part.length), bundle);
    } else {
        assetname.erase(0, firstFolder + 1); // a file that is a bundle of its own
    }
}

void AssetPath::FixBundleName(std::string& s) {
    std::ranges::replace_if(
        s, [](char c) { return c == '-' || c == '&'; }, '_');
}

bool AssetPath::FixInvalidBundle(AssetPath& assetPath) {
    // Such a name can come in through SetFullpath, sync or JSON, which take the bundle unparsed.
    if (assetPath.bundle().find('/') == std::string::npos) return false;
    assetPath.Set(assetPath.path());
    return true;
}

int32_t AssetPath::hashcode() const {
    return data_ ? Uid::GetDeterministicHashCode(data_->path) : 0;
}

std::string AssetPath::describe(const char* kind) const {
    return kind + bundle() + "." + path();
}

void AssetPath::sync(ISynchronizer& s) {
    // Copies, because the shared block is const. When writing, the handle keeps its block and what
    // is loaded there.
    std::string path = data().path, bundle = data().bundle, assetname = data().assetname;
    int32_t hash = hashcode(); // travels, but a path always has its own
    s.sync("bundle", bundle);
    s.sync("assetname", assetname);
    s.sync("path", path);
    s.sync("hashcode", hash);
    if (s.reading()) set(std::move(path), std::move(bundle), std::move(assetname));
}

void AssetPath::ReadJson(JsonReader& reader) {
    PathMembers members;
    JsonConverter<PathMembers>::ReadJson(reader, members);
    set(std::move(members.path), std::move(members.bundle), std::move(members.assetname));
}

void AssetPath::WriteJson(JsonWriter& writer) const {
    if (!data_) return writer.null();
    JsonConverter<PathMembers>::WriteJson(writer, {bundle(), assetname(), path(), hashcode()});
}

std::shared_ptr<Sprite> TexturePath::getSprite(std::string_view varient) const {
    // The object is stored without its type. The cast is valid because setSprite put a Sprite
    // there, so a TexturePath must not share a block with a MaterialPath.
    const Loaded* loaded = data().loaded.get();
    return loaded && loaded->varient == varient ? std::static_pointer_cast<Sprite>(loaded->object) : nullptr;
}

void TexturePath::setSprite(std::shared_ptr<Sprite> spr, std::string_view varient) const {
    // There is one slot per block: a new variant replaces the former one. An empty path has no
    // block and keeps nothing.
    if (data_) data_->loaded = std::make_unique<Loaded>(std::move(spr), std::string(varient));
}

std::shared_ptr<Material> MaterialPath::getMaterial() const {
    const Loaded* loaded = data().loaded.get();
    return loaded ? std::static_pointer_cast<Material>(loaded->object) : nullptr;
}

void MaterialPath::setMaterial(std::shared_ptr<Material> mat) const {
    if (data_) data_->loaded = std::make_unique<Loaded>(std::move(mat));
}

bool SoundPath::isVoice() const {
    return AssetBundleSetting::IsVoice(bundle());
}

bool AssetPathComparer::operator()(const AssetPath& x, const AssetPath& y) const {
    // "Icon/Etc/coin.png" and "icon/etc/coin.png" differ as texts but share bundle "icon_etc" and
    // name "coin.png", so they are equal here.
    return x == y || (x.bundle() == y.bundle() && x.assetname() == y.assetname());
}

std::size_t AssetPathComparer::operator()(const AssetPath& path) const {
    // Paths to one asset may differ in their folders' letter case, but all end in its file name.
    const std::string_view text = path.path();
    // Without a '/', rfind gives npos, and npos + 1 wraps to 0, so the whole text is hashed.
    return std::hash<std::string_view>()(text.substr(text.rfind('/') + 1));
}

} // namespace game
