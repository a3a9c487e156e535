#include "core/tools/FileUtil.h"

#include <filesystem>
#include <vector>

#include "core/text/TextUtil.h"

namespace game::FileUtil {

namespace fs = std::filesystem;

namespace {

// Below the folder at any depth, folders before what they hold.
std::vector<fs::path> listAll(const fs::path& folder) {
    std::vector<fs::path> paths;
    if (!fs::is_directory(folder)) return paths;
    constexpr auto options = fs::directory_options::follow_directory_symlink;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder, options)) {
        paths.push_back(entry.path());
    }
    return paths;
}

} // namespace

void CopyDirectory(std::string_view SourcePath, std::string_view DestinationPath) {
    const fs::path source = replaceAll(SourcePath, "\\", "/");
    const fs::path destination = replaceAll(DestinationPath, "\\", "/");
    // Listed before anything is written, since the destination may lie in the source.
    const std::vector<fs::path> paths = listAll(source);
    fs::create_directories(destination);
    for (const fs::path& path : paths) {
        const fs::path copy = destination / path.lexically_relative(source);
        if (fs::is_directory(path)) {
            fs::create_directories(copy);
        } else {
            fs::copy_file(path, copy, fs::copy_options::overwrite_existing);
        }
    }
}

void ClearDirectory(std::string_view path, bool deleteParent) {
    if (!fs::is_directory(path)) return;
    for (const fs::directory_entry& entry : fs::directory_iterator(path)) fs::remove_all(entry.path());
    if (deleteParent) fs::remove(path);
}

} // namespace game::FileUtil
