/*
 * Turns an asset-folder name and a path into a file on disk, then reads or lists it. Lookups go
 * through findFile, which asks getFolder for the folder and lets a file in the override folder
 * win; hasFile, loadCSV and loadBinary then test whether the result exists. listFiles applies the
 * same precedence to a whole folder. The base folder, the registered folders and the two public
 * statics are shared without a lock, so they must be set before other threads read.
 */
#include "core/tools/FileSystemDataProvider.h"

#include <algorithm>
#include <filesystem>
#include <unordered_map>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"

namespace game {

namespace fs = std::filesystem;

namespace {

struct Folders {
    std::string base = "CustomAssetBundles";
    std::unordered_map<std::string, std::string> byAssetBundleName;
};

// Built on the first call, so that even a static initialiser elsewhere may register a folder
// before main.
Folders& folders() {
    static Folders folders;
    return folders;
}

// Lowers the file name alone, folders keep their case: "Data/Items.CSV" becomes "Data/items.csv".
fs::path lowerName(const fs::path& path) {
    return path.parent_path() / toLower(path.filename().string());
}

// Where the file is, or where it was looked for last.
fs::path findFile(std::string_view assetBundleName, std::string_view name) {
    const std::string folder = FileSystemDataProvider::getFolder(assetBundleName);
    fs::path path = FileSystemDataProvider::MakeSlash(name);
    // A path that already begins with the folder, in any case of letters, is not prefixed again.
    // For "cab_table" both "Items.csv" and "CustomAssetBundles/table/Items.csv" end up as the
    // latter.
    if (!equalsIgnoreCase(path.string().substr(0, folder.size()), folder)) path = folder / path;

    if (const std::string& overrideDir = FileSystemDataProvider::overrideDir; !overrideDir.empty()) {
        // The override folder lies beside the file, not at the top: with "eu" as its name,
        // "table/a/x.csv" is first looked for as "table/a/eu/x.csv".
        const fs::path own = path.parent_path() / overrideDir / path.filename();
        if (fs::exists(own)) return own;
        if (fs::exists(lowerName(own))) return lowerName(own);
    }
    // When neither spelling exists the lower-case path comes back all the same, so callers must
    // test it, and it is the one their error messages show.
    return fs::exists(path) ? path : lowerName(path);
}

} // namespace

// Locks, drafts and copies that editors keep beside a file while it is open.
static bool isOfEditor(std::string_view name) {
    return name.starts_with('.') || name.starts_with("~$") || name.starts_with('#') || name.ends_with('~');
}

std::string FileSystemDataProvider::overrideDir;

void FileSystemDataProvider::setBaseDir(std::string_view dir) {
    folders().base = MakeSlash(dir);
}

void FileSystemDataProvider::addAssetBundleFolder(std::string_view assetBundleName, std::string folder) {
    if (folder.empty()) {
        folders().byAssetBundleName.erase(std::string(assetBundleName));
    } else {
        folders().byAssetBundleName[std::string(assetBundleName)] = std::move(folder);
    }
}

bool FileSystemDataProvider::hasAssetBundleFolder(std::string_view assetBundleName) {
    return folders().byAssetBundleName.contains(std::string(assetBundleName));
}

std::string FileSystemDataProvider::getFolder(std::string_view assetBundleName) {
    const auto registered = folders().byAssetBundleName.find(std::string(assetBundleName));
    if (registered != folders().byAssetBundleName.end() && fs::path(registered->second).is_absolute()) {
        return registered->second;
    }
    // Without the prefix only the last part of the name counts: "Assets/Data/table" gives
    // "CustomAssetBundles/table" with the first base.
    const std::string name = assetBundleName.starts_with("cab_")
                                 ? replaceAll(assetBundleName, "cab_", "")
                                 : fs::path(MakeSlash(assetBundleName)).filename().string();
    return MakeSlash((fs::path(folders().base) / name).string());
}

bool FileSystemDataProvider::hasFile(std::string_view assetBundleName, std::string_view path) {
    return fs::exists(findFile(assetBundleName, path));
}

std::string FileSystemDataProvider::loadCSV(std::string_view assetBundleName, std::string_view path) {
    // Checked before the lookup, so this throws whether or not the file exists.
    if (!fs::path(path).has_extension()) throw Exception("ext is null: " + std::string(path));
    const fs::path found = findFile(assetBundleName, path);
    if (fs::exists(found)) return FileUtil::readText(found);
    Logger::Error("file is not exist: " + found.string());
    return {};
}

std::vector<uint8_t> FileSystemDataProvider::loadBinary(std::string_view assetBundleName,
                                                        std::string_view path, bool logError) {
    const fs::path found = findFile(assetBundleName, path);
    if (!fs::exists(found)) {
        if (logError) Logger::Error("file not found " + found.string());
        return {};
    }
    return FileUtil::readBytes(found);
}

std::vector<std::string> FileSystemDataProvider::listFiles(std::string_view assetBundleName,
                                                           std::string_view subfolder,
                                                           std::string_view extension) {
    fs::path folder = getFolder(assetBundleName);
    if (!subfolder.empty()) folder /= MakeSlash(subfolder);

    std::vector<std::string> files = GetFilteredFileList(extension, folder.string());
    if (!overrideDir.empty()) {
        for (std::string& own : GetFilteredFileList(extension, (folder / overrideDir).string())) {
            const fs::path name = fs::path(own).filename();
            // Drops the file of the same name before the override is appended. With a.csv and
            // b.csv in the folder and b.csv and c.csv in the override folder, the result is a.csv,
            // then the override's b.csv and c.csv.
            std::erase_if(files, [&](const std::string& file) { return fs::path(file).filename() == name; });
            files.push_back(std::move(own));
        }
    }
    Logger::Log("listFiles " + folder.string() + " " + std::to_string(files.size()));
    return files;
}

std::vector<std::string> FileSystemDataProvider::GetFilteredFileList(std::string_view extension,
                                                                     const std::string& directory) {
    std::vector<std::string> files;
    if (!fs::is_directory(directory)) return files;
    for (const fs::directory_entry& entry : fs::directory_iterator(directory)) {
        const std::string name = toLower(entry.path().filename().string());
        // Both sides are lowered, so ".csv" also finds "X.CSV". Any ending of the name will do,
        // not just an extension.
        const bool wanted = extension.empty() ? !name.ends_with(".meta") : name.ends_with(toLower(extension));
        if (wanted && !(areEdited && isOfEditor(name)) && entry.is_regular_file())
            files.push_back(MakeSlash(entry.path().string()));
    }
    std::ranges::sort(files); // the same on every device
    return files;
}

std::string FileSystemDataProvider::MakeSlash(std::string_view path) {
    return replaceAll(path, "\\", "/");
}

} // namespace game
