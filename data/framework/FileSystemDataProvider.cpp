/*
 * Turns an asset-folder name and a file name into a path on disk and reads the text there. loadCSV
 * asks findFile for the path, which takes the folder from getFolder and then tries the override
 * folder before the normal one. The registered folders and overrideDir are shared by all calls and
 * have no lock, so they must be set before other threads read.
 */
#include "data/framework/FileSystemDataProvider.h"

#include <filesystem>
#include <fstream>
#include <iterator>

#include "core/containers/Dictionary.h"
#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"

namespace game {

namespace fs = std::filesystem;

namespace {

// Relative, so the default folders are sought from the working directory of the process.
const std::string baseDir = "CustomAssetBundles";

// Made on first use, so a folder can be registered even while other globals are still being
// initialised.
Dictionary<std::string, std::string>& folders() {
    static Dictionary<std::string, std::string> folders;
    return folders;
}

std::string withSlashes(std::string_view path) {
    return replaceAll(path, "\\", "/");
}

// Lowers the file name only; the folders before it keep their case.
fs::path lowerName(const fs::path& path) {
    return path.parent_path() / toLower(path.filename().string());
}

// Where the file is, or where it was looked for last.
fs::path findFile(std::string_view assetBundleName, std::string_view name) {
    const std::string folder = FileSystemDataProvider::getFolder(assetBundleName);
    fs::path path = withSlashes(name);
    // A name that already begins with the folder is not prefixed again. "Pets.csv" in "cab_table"
    // becomes "CustomAssetBundles/table/Pets.csv". An absolute name replaces the folder, as `/`
    // does for paths.
    if (!equalsIgnoreCase(path.string().substr(0, folder.size()), folder)) path = folder / path;

    const std::string& overrideDir = FileSystemDataProvider::overrideDir;
    const fs::path own = path.parent_path() / overrideDir / path.filename();
    if (!overrideDir.empty() && fs::exists(own)) return own;
    if (!overrideDir.empty() && fs::exists(lowerName(own))) return lowerName(own);
    return fs::exists(path) ? path : lowerName(path);
}

} // namespace

std::string FileSystemDataProvider::overrideDir;

void FileSystemDataProvider::addAssetBundleFolder(std::string_view assetBundleName, std::string folder) {
    folders()[std::string(assetBundleName)] = std::move(folder);
}

std::string FileSystemDataProvider::getFolder(std::string_view assetBundleName) {
    // A registered folder that is relative is passed over, and the default is built from the name
    // instead.
    const std::string* registered = folders().find(assetBundleName);
    if (registered && fs::path(*registered).is_absolute()) return *registered;
    const bool prefixed = assetBundleName.starts_with("cab_");
    return baseDir + '/' +
           (prefixed ? replaceAll(assetBundleName, "cab_", "")
                     : fs::path(assetBundleName).filename().string());
}

std::string FileSystemDataProvider::loadCSV(std::string_view assetBundleName, std::string_view path) {
    if (!fs::path(path).has_extension()) throw Exception("ext is null: " + std::string(path));
    const fs::path found = findFile(assetBundleName, path);
    if (!fs::exists(found)) {
        Logger::Error("file is not exist: " + found.string());
        return {};
    }
    std::ifstream file(found, std::ios::binary);
    if (!file) throw Exception("Cannot read " + found.string());
    std::string text{std::istreambuf_iterator<char>(file), {}};
    // Left in place, these three bytes would become part of the first cell.
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    return text.starts_with(byteOrderMark) ? text.substr(byteOrderMark.size()) : text;
}

} // namespace game
