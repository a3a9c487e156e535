/*
 * Puts files of this device in place of published ones. Two functions read single texts, a status
 * file or a test configuration. buildLocalTestDataStatus instead searches two folders for list
 * files, makes an entry for the file beside each list, and hands the finished DataStatus to
 * AssetBundleUtil.
 */
#include "client/app/status/LocalTestFiles.h"

#include <algorithm>

#include "client/app/status/DataStatus.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/bundles/UnifiedBundleManifest.h"
#include "client/assets/packs/CompressHelper.h"
#include "client/platform/PlatformUtil.h"
#include "core/settings/BuildPlatform.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Folders.h"

namespace game::LocalTestFiles {

namespace fs = std::filesystem;

Text UseLocalStatusFile(const std::string& serverStatusUrl) {
    if (!ClientSaveData::UseLocalStatusFile.get()) return {};
    // Keeps what follows the last slash. Without a slash, rfind gives npos, and npos + 1 wraps to
    // 0, so the whole text stays.
    std::string name = serverStatusUrl.substr(serverStatusUrl.rfind('/') + 1);
    if (name.starts_with(PlatformUtil::buildPlatform().name)) {
        // The whole address is searched, not just the name, so a folder called "datastatus"
        // decides as well.
        const bool isOfData = serverStatusUrl.find("datastatus") != serverStatusUrl.npos;
        name = isOfData ? "datastatus.txt" : "version.txt";
    }
    return FileUtil::readText(FileUtil::within(Folders::working / "build" / "LocalStatusFiles", name));
}

void loadTestConfig(const std::string& path, const std::function<void(const std::string&)>& callback) {
    const fs::path file = Folders::data / path;
    if (fs::exists(file)) callback(FileUtil::readText(file));
}

std::vector<fs::path> GetFilePathesWithExtention(const std::vector<std::string>& extensions,
                                                 const fs::path& folder) {
    std::vector<fs::path> files;
    for (const std::string& extension : extensions) {
        // Directory iteration has no fixed order, so each extension's files are sorted, but only
        // from where they begin: after three files of the first extension, the second sort starts
        // at 3 and leaves those in front.
        const auto first = static_cast<std::ptrdiff_t>(files.size());
        for (const auto& each : fs::recursive_directory_iterator(folder)) {
            // The added dot makes "x.manifest" match but not "xmanifest".
            if (each.is_regular_file() && each.path().string().ends_with("." + extension))
                files.push_back(each.path());
        }
        std::sort(files.begin() + first, files.end());
    }
    return files;
}

// The file that a list beside it describes.
template <class Url>
static Url urlOf(fs::path list) {
    // Only the last extension is cut: "a.bundle.manifest" describes "a.bundle". That file must
    // exist, since file_size throws otherwise.
    const fs::path file = list.replace_extension();
    Url url;
    url.name = file.filename().string();
    url.size = static_cast<int64_t>(fs::file_size(file));
    url.url = "file://" + file.generic_string();
    return url;
}

void buildLocalTestDataStatus(const fs::path& bundleFolder, const fs::path& groupFolder) {
    if (AssetBundleUtil::HasDataStatus()) return;
    auto status = std::make_unique<DataStatus>();
    const auto manifest = UnifiedBundleManifest::Load(bundleFolder);
    for (const fs::path& list : GetFilePathesWithExtention({"manifest"}, bundleFolder)) {
        auto bundle = urlOf<AssetUrl>(list);
        // A bundle that the manifest does not know keeps an empty hash.
        if (const std::string* const hash = manifest->GetAssetBundleHash(bundle.name)) bundle.hash = *hash;
        bundle.dependencies = manifest->GetAllDependencies(bundle.name);
        // The key is the file name without its folder, so of two bundles with one name the later
        // in sorted order stays.
        status->assets[bundle.name] = bundle;
    }
    for (const fs::path& list : GetFilePathesWithExtention({"groupfest"}, groupFolder)) {
        auto group = urlOf<GroupUrl>(list);
        // urlOf changed only its own copy of the path, so the extension has to be cut again here.
        const auto header = CompressHelper::ReadPackFileHeader(fs::path(list).replace_extension());
        if (!header) continue; // the log says so
        // The hashes come from the pack's own header; the ".groupfest" only shows where a pack
        // lies.
        group.hash = header->Hash;
        for (const auto& [name, entry] : header->PackedFiles) group.assetHashes[name] = entry.Hash;
        status->groups[group.name] = group;
    }
    // Comes last because ownership of the status moves away here.
    AssetBundleUtil::Init(std::move(status));
}

} // namespace game::LocalTestFiles
