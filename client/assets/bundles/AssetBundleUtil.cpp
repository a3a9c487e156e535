/*
 * Keeps account of the bundle files on this device and holds the data status that says which
 * versions are wanted. Init comes first, since the lists of assets and groups throw without a data
 * status. BuildAssetBundleCachedList then compares the folders with it, marks what is here as
 * downloaded and gives each such bundle a source in AssetBundleFileSources. Lookups, the search
 * for damage and Release all go through that map. CreateLocalBundleFile turns a finished download
 * into a file that the next scan accepts. StaticInit drops the whole state.
 */
#include "client/assets/bundles/AssetBundleUtil.h"

#include <algorithm>
#include <fstream>
#include <map>

#include "client/assets/bundles/AssetBundleFileSource.h"
#include "client/assets/packs/Hash128.h"
#include "core/log/Logger.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "engine/assets/DamagedFiles.h"
#include "engine/device/Folders.h"
#include "engine/loop/Background.h"

namespace game {

namespace fs = std::filesystem;

namespace {

// Appends to the whole name: "icon_9f3a" gets "icon_9f3a.checked". That extension is what makes
// the scan of the folder pass over it.
fs::path checkFileOf(const fs::path& path) {
    return path.string() + ".checked";
}

std::string fileName(const std::string& name, const std::string& hash) {
    return name + "_" + hash;
}

// --- Names from outside ---

bool leadsOut(std::string_view name) {
    // Names become parts of paths, so neither a separator of either kind nor ".." may occur
    // anywhere, even in the middle: "a..b" is refused too.
    return name.find_first_of("/\\") != std::string_view::npos || name.find("..") != std::string_view::npos;
}

template <class Value, class Test>
void dropStrays(Dictionary<std::string, Value>& entries, const Test& isStray) {
    // Collected first and removed afterwards, so that the dictionary does not change under the
    // loop.
    std::vector<std::string> strays;
    for (const auto& [name, entry] : entries) {
        if (leadsOut(name) || isStray(entry)) strays.push_back(name);
    }
    for (const std::string& name : strays) {
        Logger::Error("The data status names a file outside of its folder: " + name);
        entries.remove(name);
    }
}

// The key of an entry is tested in dropStrays; the name and the hash inside the entry can differ
// from it and go into paths as well.
bool isStray(const AssetUrl& url) {
    return leadsOut(url.name) || leadsOut(url.hash);
}

// --- Work for other threads ---

bool isWhole(fs::path file) {
    // A failed check shows itself as an exception. Here it becomes a plain false, so the caller
    // can tell a damaged file from an error of its own.
    try {
        BundleFiles(file).check();
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

void copyOver(fs::path from, fs::path to) {
    fs::copy_file(from, to, fs::copy_options::overwrite_existing);
}

// Gives false instead of throwing, so that CreateLocalBundleFile still gets to look at what the
// copy has left in dest.
Task<bool> copyBundle(fs::path src, fs::path dest) {
    try {
        co_await inBackground(&copyOver, src, dest);
        co_return true;
    } catch (const fs::filesystem_error& e) {
        Logger::Warning("DoRecompress file copy exception " + src.string() + " -> " + dest.string());
        Logger::Warning(e.what());
        co_return false;
    }
}

} // namespace

// --- What there is to download ---

void AssetBundleUtil::DropStrayNames(DataStatus& dataStatus) {
    dropStrays(dataStatus.assets, isStray);
    dropStrays(dataStatus.groups, isStray);
    // The bundles listed inside a group are tested too, by their names and by their hashes.
    for (auto& [name, group] : dataStatus.groups) dropStrays(group.assetHashes, leadsOut);
}

void AssetBundleUtil::Init(std::unique_ptr<DataStatus> dataStatus) {
    // Done before the status is stored, so AssetUrls and GroupUrls do not give out the dropped
    // names.
    DropStrayNames(*dataStatus);
    dataStatus_ = std::move(dataStatus);
    CheckBundleConfirmFile = BuildSetting::currentSetting().assetBundleSetting.CheckBundleConfirmFile;
}

void AssetBundleUtil::StaticInit() {
    dataStatus_ = nullptr;
    IsOutdated = false;
    // Has to come before the map is cleared, because Release reaches the loaded bundles through
    // it.
    Release();
    AssetBundleFileSources.clear();
}

DataStatus& AssetBundleUtil::GetDataStatus() {
    if (!dataStatus_) throw InvalidOperationException("There is no data status");
    return *dataStatus_;
}

// --- Files ---

fs::path AssetBundleUtil::EmbededBaseFolder() {
    return Folders::program / "_bundles";
}
fs::path AssetBundleUtil::BundleBaseFolder() {
    return Folders::data / "_bundles";
}
fs::path AssetBundleUtil::GroupBaseFolder() {
    return Folders::data / "_groups";
}

fs::path AssetBundleUtil::GetEmbededPath(const std::string& name, const std::string& hash) {
    return EmbededBaseFolder() / fileName(name, hash);
}
fs::path AssetBundleUtil::GetCachedPath(const std::string& name, const std::string& hash) {
    return BundleBaseFolder() / fileName(name, hash);
}
fs::path AssetBundleUtil::GetCachedPath(const std::string& name, const Hash128& hash) {
    return GetCachedPath(name, hash.ToString());
}
fs::path AssetBundleUtil::GetGroupFilePath(const std::string& groupName) {
    return GroupBaseFolder() / groupName;
}

bool AssetBundleUtil::IsEmbededFileExists(const std::string& name, const std::string& hash) {
    return fs::exists(GetEmbededPath(name, hash));
}

// Compares the size only: with 700 of 1000 bytes written, or no file at all, the pack does not
// count.
bool AssetBundleUtil::IsGroupFileExists(const GroupUrl& groupUrl) {
    std::error_code error;
    const std::uintmax_t size = fs::file_size(GetGroupFilePath(groupUrl.name), error);
    return !error && static_cast<int64_t>(size) == groupUrl.size;
}

bool AssetBundleUtil::HasRoomFor(int64_t size) {
    std::error_code error;
    const fs::space_info space = fs::space(Folders::data, error);
    if (error) return true; // nobody knows
    std::uintmax_t room = space.available;
    // Packs already here are counted as room. With 300 MB free and 200 MB of packs, a size of 450
    // MB fits. A negative size is taken as 0.
    if (fs::exists(GroupBaseFolder())) {
        for (const fs::directory_entry& pack : fs::directory_iterator(GroupBaseFolder())) {
            if (pack.is_regular_file()) room += pack.file_size();
        }
    }
    return room >= static_cast<std::uintmax_t>(std::max<int64_t>(size, 0));
}

bool AssetBundleUtil::IsAssetBundleFileExists(const std::string& name, const std::string& hash) {
    const fs::path path = GetCachedPath(name, hash);
    std::error_code error;
    const std::uintmax_t size = fs::file_size(path, error);
    if (error) return false;
    // An empty file is deleted together with its check file, so that nothing of it counts later.
    if (size == 0) {
        DeleteAssetBundleFile(path);
        return false;
    }
    return !CheckBundleConfirmFile || fs::exists(checkFileOf(path));
}

const std::string& AssetBundleUtil::GetGroupName(const std::string& bundleName) {
    return BuildSetting::currentSetting().assetBundleSetting.GetGroupByBundleName(bundleName).Name;
}

std::string AssetBundleUtil::BuildLocalDownloadUrl(const std::string& bundleName, const fs::path& folder) {
    return "file://" + folder.string() + "/" + fs::path(bundleName).filename().string();
}

Task<fs::path> AssetBundleUtil::CreateLocalBundleFile(fs::path src, fs::path dest, bool recompress) {
    try {
        // The old mark goes first. If the client ends during the work below, dest is left without
        // one and does not count while CheckBundleConfirmFile is on.
        DeleteAssetBundleCheckFile(dest);
        bool done = true;
        if (recompress) {
            done = co_await Bundle::recompress(src, dest, BundleCompression::Lz4);
        } else if (src != dest) {
            done = co_await copyBundle(src, dest);
        }
        // A successful recompression is accepted as it is; a copy, or a file left in place, is
        // read through on another thread. After a failed step dest stays only if it is whole, but
        // the result is empty all the same and no mark is written.
        const bool isKept = (done && recompress) || co_await inBackground(&isWhole, dest);
        if (!isKept) fs::remove(dest);
        if (!done || !isKept) co_return fs::path();
        // Opening the stream is enough to create the empty mark. It is the last step, so it stands
        // only beside a finished bundle.
        std::ofstream checkFile(checkFileOf(dest));
        if (!checkFile) throw Exception("Cannot write the file " + checkFileOf(dest).string());
        co_return dest;
    } catch (const std::exception& e) {
        Logger::Exception(e);
        co_return fs::path();
    }
}

void AssetBundleUtil::DeleteAssetBundleFile(const fs::path& path) {
    // The mark goes before the bundle, so an interruption between the two leaves no mark beside a
    // missing file.
    DeleteAssetBundleCheckFile(path);
    fs::remove(path);
}

void AssetBundleUtil::DeleteAssetBundleCheckFile(const fs::path& path) {
    fs::remove(checkFileOf(path));
}

void AssetBundleUtil::DeleteFolder(const fs::path& folder) {
    fs::remove_all(folder);
}

void AssetBundleUtil::ClearAllCached() {
    DeleteFolder(BundleBaseFolder());
    DeleteFolder(GroupBaseFolder());
}

// --- Sources ---

// A file keeps its source: whoever has loaded it did so by that, which then hears of damage.
static std::shared_ptr<IAssetBundleFileSource> sourceOf(const fs::path& path, const std::string& name,
                                                        const std::string& hash) {
    // Weak pointers, so this map alone keeps no source alive: once the last owner has let go, the
    // next call makes a new one.
    static std::map<fs::path, std::weak_ptr<IAssetBundleFileSource>> sources;
    std::weak_ptr<IAssetBundleFileSource>& known = sources[path];
    auto source = known.lock();
    if (!source) known = source = std::make_shared<AssetBundleFileSourceSingleFile>(path, name, hash);
    return source;
}

void AssetBundleUtil::BuildAssetBundleCachedList() {
    // Holds the old sources until the end of the rebuild. Without it they could be gone before
    // sourceOf asks for them, and a loaded bundle would get a second source.
    const auto before = std::exchange(AssetBundleFileSources, {}); // for sourceOf
    AssetBundleFileSources.reserve(AssetUrls().size());
    fs::create_directories(BundleBaseFolder());
    std::vector<fs::path> files; // some are deleted below
    for (const fs::directory_entry& file : fs::directory_iterator(BundleBaseFolder())) {
        if (!file.is_directory()) files.push_back(file.path());
    }
    for (const fs::path& file : files) DoBuildBundleCachedList(file);

    if (!fs::exists(EmbededBaseFolder())) return;
    for (auto& [name, asset] : AssetUrls()) {
        if (asset.IsDownloaded() || !IsEmbededFileExists(name, asset.hash)) continue;
        asset.SetDownloaded();
        AssetBundleFileSources[name] = std::make_shared<AssetBundleFileSourceEmbeded>(
            GetEmbededPath(name, asset.hash), name, asset.hash);
    }
}

void AssetBundleUtil::DoBuildBundleCachedList(const fs::path& path) {
    const bool isHalf = path.extension() == ".new"; // a client ended while it wrote the bundle
    const std::string file = isHalf ? path.stem() : path.filename();
    // The last underscore parts name and hash, since names have underscores of their own:
    // "cab_table_9f3a" gives "cab_table" and "9f3a". A hash must therefore contain none.
    const std::size_t end = file.rfind('_');
    if ((path.has_extension() && !isHalf) || end == std::string::npos) return;
    const std::string name = file.substr(0, end), hash = file.substr(end + 1);
    AssetUrl* const asset = AssetUrls().find(name);
    if (!asset || asset->hash != hash) return DeleteAssetBundleFile(path); // nobody wants it any more
    // A half written file of the wanted version stays where it is but gets no source; one of an
    // old version was deleted above.
    if (isHalf || !IsAssetBundleFileExists(name, hash)) return;
    asset->SetDownloaded();
    AssetBundleFileSources[name] = sourceOf(path, name, hash);
}

std::shared_ptr<IAssetBundleFileSource> AssetBundleUtil::GetAssetBundleFileSource(const std::string& name,
                                                                                  const std::string& hash) {
    const auto found = AssetBundleFileSources.find(name);
    // The map holds one source for a name, so the hash is compared as well: a caller who wants
    // another version gets none.
    return found != AssetBundleFileSources.end() && found->second->Hash() == hash ? found->second : nullptr;
}

// The pointer leads to the string that the source gives out, so do not keep it beyond the next
// rebuild of the list.
const std::string* AssetBundleUtil::GetCachedHash(const std::string& name) {
    const auto found = AssetBundleFileSources.find(name);
    return found == AssetBundleFileSources.end() ? nullptr : &found->second->Hash();
}

void AssetBundleUtil::Examine(const AssetFiles& files) {
    // Every source is asked, and each decides for itself whether the files are its own.
    for (const auto& [name, source] : AssetBundleFileSources) source->Examine(files);
}

// Its initializer adds Examine as a listener when the program starts; the value itself is not
// used.
[[maybe_unused]] static const int listening = DamagedFiles::suspected.add(&AssetBundleUtil::Examine);

// The sources stay in the map and can load again; only StaticInit and a new scan empty it.
void AssetBundleUtil::Release() {
    for (const auto& [name, source] : AssetBundleFileSources) source->Release(true);
}

} // namespace game
