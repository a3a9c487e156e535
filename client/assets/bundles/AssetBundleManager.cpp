#include "client/assets/bundles/AssetBundleManager.h"

#include <algorithm>
#include <mutex>
#include <sstream>

#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/download/HopelessDownloadException.h"
#include "client/assets/packs/CompressHelper.h"
#include "client/assets/packs/Hash128.h"
#include "core/assets/AssetPath.h"
#include "core/json/JsonSerialize.h"
#include "core/log/Logger.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "engine/assets/Assets.h"
#include "engine/assets/TextAsset.h"
#include "engine/device/Folders.h"
#include "engine/loop/Background.h"

namespace game {

namespace fs = std::filesystem;

namespace {

std::unique_ptr<DataStatus> LoadBuiltInDataStatus() {
    const auto* const text = Assets::load<TextAsset>("BuiltInDataStatus");
    auto status = text ? JsonSerialize::deserializeFromJson<DataStatus>(text->text()) : nullptr;
    if (status) AssetBundleUtil::DropStrayNames(*status);
    return status;
}

std::string readIfThere(const fs::path& file) {
    return fs::exists(file) ? FileUtil::readText(file) : "";
}

} // namespace

void AssetBundleManager::Initialize(Dictionary<std::string, GroupUrl>& groups,
                                    Dictionary<std::string, AssetUrl>& assets, const OdrSetting& odrSetting) {
    downloads_ = std::make_unique<AssetBundleDownloadSystem>(odrSetting);
    _groups = &GetGroupUrls(groups);
    _assets = &assets;
}

Dictionary<std::string, GroupUrl>& AssetBundleManager::GetGroupUrls(
    Dictionary<std::string, GroupUrl>& latestGroupUrls) {
    if (downloads_->UsingOdrProvider()) builtInStatus_ = LoadBuiltInDataStatus();
    return builtInStatus_ ? builtInStatus_->groups : latestGroupUrls;
}

void AssetBundleManager::Release() {
    for (const auto& [name, bundle] : _assetDBs) bundle->Unload(true, true);
}

// --- Downloads ---

Task<int64_t> AssetBundleManager::CalcDownloadSize(AssetDownloadOption option) {
    return downloads_->CalcDownloadSize(_groups, _assets, option);
}

Task<int64_t> AssetBundleManager::CalcDownloadSize(std::vector<std::string> bundleNames) {
    co_return AssetBundleDownloadSystem::CalcDownloadSize(BuildAssetsToDownload(bundleNames));
}

Task<DownloadResult> AssetBundleManager::DownloadAssetBundles(AssetDownloadOption option) {
    const DownloadResult result = co_await downloads_->DownloadAssetBundles(_groups, _assets, option);
    if (result.HasError()) co_return result;
    std::vector<AssetUrl*> all;
    for (auto& [name, asset] : *_assets) all.push_back(&asset);
    co_await buildAssetBundleDBs(std::move(all));
    co_return result;
}

Task<DownloadResult> AssetBundleManager::DownloadAssetBundles(std::vector<AssetUrl*> assetUrls) {
    if (assetUrls.empty()) co_return DownloadResult::Success;
    const DownloadResult result = co_await downloads_->DownloadAssetBundles(assetUrls);
    if (!result.HasError()) co_await buildAssetBundleDBs(std::move(assetUrls));
    co_return result;
}

Routine AssetBundleManager::MakeReady(std::vector<std::string> bundleNames) {
    if (HasBundlesLoaded(bundleNames)) co_return;
    co_await DownloadAssetBundles(BuildAssetsToDownload(bundleNames));
}

std::vector<AssetUrl*> AssetBundleManager::BuildAssetsToDownload(
    const std::vector<std::string>& bundleNames) const {
    std::vector<AssetUrl*> all;
    const auto add = [&](const std::string& name) {
        AssetUrl* const asset = _assets->find(name);
        if (asset && std::ranges::find(all, asset) == all.end()) all.push_back(asset);
        return asset;
    };
    for (const std::string& name : bundleNames) {
        const AssetUrl* const asset = add(name);
        if (asset) std::ranges::for_each(asset->dependencies, add);
    }
    return all;
}

// --- Bundles that are here ---

Routine AssetBundleManager::buildAssetBundleDBs(std::vector<AssetUrl*> assetUrls) {
    struct Turn {
        bool& taken;
        explicit Turn(bool& taken) : taken(taken) { taken = true; }
        ~Turn() { taken = false; }
    };
    co_await until([this] { return !registering_; });
    const Turn turn(registering_);
    for (const AssetUrl* const asset : assetUrls) {
        if (!asset->IsDownloaded() || IsAssetBundleReady(asset->name)) continue;
        auto source = AssetBundleUtil::GetAssetBundleFileSource(asset->name, asset->hash);
        if (!source) continue; // another version
        auto bundle = std::make_unique<AssetBundleDB>(*asset, std::move(source));
        if (asset->name.starts_with("cab_")) co_await AddCustomBundle(bundle.get());
        _assetDBs[asset->name] = std::move(bundle);
    }
}

AssetBundleDB* AssetBundleManager::find(const std::string& bundleName) const {
    const auto found = _assetDBs.find(bundleName);
    return found == _assetDBs.end() ? nullptr : found->second.get();
}

Bundle* AssetBundleManager::LoadBundleWithDependencies(AssetBundleDB& bundle) const {
    if (bundle.Get()) return bundle.Get();
    for (const std::string& name : bundle.dependencies()) {
        if (AssetBundleDB* const needed = find(name)) needed->Load();
    }
    bundle.Load();
    return bundle.Get();
}

bool AssetBundleManager::HasBundlesLoaded(const std::vector<std::string>& bundleNames) {
    return std::ranges::all_of(bundleNames, [this](const std::string& name) {
        const AssetBundleDB* const bundle = find(name);
        return bundle && bundle->Get();
    });
}

Bundle* AssetBundleManager::GetLoadedAssetBundle(const std::string& bundleName) {
    if (AssetBundleDB* const bundle = find(bundleName)) return LoadBundleWithDependencies(*bundle);
    Logger::Warning("AssetBundleManager.GetLoadedAssetBundle asset is NULL => " + bundleName);
    return nullptr;
}

Bundle* AssetBundleManager::GetBundleOfAsset(std::string& path) {
    constexpr std::string_view scenes = "scenes/";
    std::string bundle, asset;
    const bool isScene = toLower(path.substr(0, scenes.size())) == scenes;
    if (isScene) {
        bundle = "map_" + toLower(path.substr(scenes.size()));
    } else {
        AssetPath::parseBundleNameAndAssetName(path + ".", bundle, asset); // paths may lack the extension
        path = nameInBundle(path, false);
    }
    AssetBundleDB* const found = find(bundle);
    return found ? LoadBundleWithDependencies(*found) : nullptr;
}

void AssetBundleManager::UnloadAssetBundle(const std::string& bundleName, bool force,
                                           bool unloadAllLoadedObject) {
    if (AssetBundleDB* const bundle = find(bundleName)) bundle->Unload(force, unloadAllLoadedObject);
}

std::vector<std::string> AssetBundleManager::GetAllAssetPaths(const std::string& bundleName) {
    const Bundle* const bundle = GetLoadedAssetBundle(bundleName);
    return bundle ? bundle->files().names() : std::vector<std::string>();
}

Task<Ref<Scene>> AssetBundleManager::LoadLevelAsync(std::string bundleName, std::string levelName,
                                                    bool isAdditive) {
    AssetBundleDB* const bundle = bundleName.starts_with("map_") ? find(bundleName) : nullptr;
    if (!bundle || !LoadBundleWithDependencies(*bundle)) co_return nullptr;
    const Ref<Scene> scene = isAdditive ? Scenes::add(levelName) : Scenes::load(levelName);
    if (scene) co_await *scene;
    co_return scene;
}

// --- Bundles of data files ---

fs::path AssetBundleManager::GetCustomAssetBundleFolder(const std::string& bundleName) {
    return Folders::data / bundleName;
}

Routine AssetBundleManager::AddCustomBundle(AssetBundleDB* bundle) {
    const std::string& name = bundle->assetBundleName();
    if (customBundles.contains(name)) co_return;
    Logger::Log("AddCustomBundle " + name);
    const fs::path folder = co_await LoadCustomFromCompactedBundle(bundle);
    constexpr int64_t least = 2'000'000; // bytes: what is written is much larger
    if (folder.empty() && !AssetBundleUtil::HasRoomFor(least)) {
        throw HopelessDownloadException(HopelessDownloadException::noRoom);
    }
    if (folder.empty()) throw Exception("customassetbundle.failedtodecompress " + name);
    FileSystemDataProvider::addAssetBundleFolder(name, folder.string());
    Logger::Log("addAssetBundleFolder " + name + " -> " + folder.string());
    customBundles.insert(name);
}

// One at a time: who waited for the one before may be gone, but its thread still works.
static std::mutex unpacking;

// On another thread: the folder gets the files of a pack, in place of all that was there.
static void unpackInto(std::shared_ptr<const AssetFiles> files, std::string pack, fs::path folder) {
    const std::lock_guard lock(unpacking);
    fs::remove_all(folder);
    fs::create_directories(folder);
    const std::vector<uint8_t> bytes = files->read(pack);
    std::istringstream stream(std::string(bytes.begin(), bytes.end()));
    CompressHelper::UnpackFolder(stream, folder, 1 << 20);
}

// On another thread: whether the folder still has all files of the pack as they were. A device that dies may
// leave some empty.
static bool isWhole(std::shared_ptr<const AssetFiles> files, std::string pack, fs::path folder) {
    const std::vector<uint8_t> bytes = files->read(pack);
    std::istringstream stream(std::string(bytes.begin(), bytes.end()));
    const auto header = CompressHelper::ReadPackFileHeader(stream, pack);
    return header && std::ranges::all_of(header->PackedFiles, [&](const auto& entry) {
               const fs::path file = FileUtil::within(folder, entry.first);
               const std::string& hash = entry.second.Hash;
               return fs::exists(file) && (hash.empty() || Hash128::OfFile(file).ToString() == hash);
           });
}

Task<fs::path> AssetBundleManager::LoadCustomFromCompactedBundle(AssetBundleDB* bundle) {
    const fs::path folder = GetCustomAssetBundleFolder(bundle->assetBundleName());
    const std::string storedHash = readIfThere(folder / "hash");
    struct UnloadAtEnd {
        AssetBundleDB& bundle;
        ~UnloadAtEnd() { bundle.Unload(true, true); }
    } const end{*bundle};
    try {
        Bundle* const loaded = LoadBundleWithDependencies(*bundle);
        if (!loaded) co_return fs::path();
        const std::string asset =
            "Assets/Data/CustomAssetBundles/" + fs::path(bundle->assetBundleName()).stem().string();
        const auto* const text = loaded->load<TextAsset>(asset + ".txt");
        const std::string zipHash = text ? std::string(text->text()) : "";
        const bool isKnown = bundle->Hash() == storedHash && readIfThere(folder / "ziphash") == zipHash;
        const auto files = loaded->sharedFiles();
        if (isKnown && co_await inBackground(&isWhole, files, asset + ".bytes", folder)) co_return folder;

        co_await inBackground(&unpackInto, files, asset + ".bytes", folder);
        FileUtil::writeText(folder / "hash", bundle->Hash());
        FileUtil::writeText(folder / "ziphash", zipHash);
        co_return folder;
    } catch (const std::exception& e) {
        Logger::Error("Zip file Error!!!");
        Logger::Error(e.what());
        if (const Bundle* const loaded = bundle->Get()) AssetBundleUtil::Examine(loaded->files());
        co_return fs::path();
    }
}

} // namespace game
