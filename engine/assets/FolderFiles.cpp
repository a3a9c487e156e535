/*
 * Lists the regular files below a folder once, when constructed, and reads one from disk when
 * asked for its number.
 */
#include "engine/assets/FolderFiles.h"

#include "core/tools/FileUtil.h"

namespace game {

namespace fs = std::filesystem;

FolderFiles::FolderFiles(const fs::path& folder, std::string (*nameOf)(std::string_view path)) {
    std::vector<std::string> names;
    // A missing folder gives an empty set; the iterator would throw.
    if (fs::is_directory(folder)) {
        constexpr auto links = fs::directory_options::follow_directory_symlink;
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder, links)) {
            if (!entry.is_regular_file()) continue;
            // Paths and names grow in step, so a number means the same file in both.
            paths_.push_back(entry.path());
            const std::string path = entry.path().lexically_relative(folder).generic_string();
            names.push_back(nameOf ? nameOf(path) : path);
        }
    }
    setNames(names);
}

std::vector<uint8_t> FolderFiles::readFile(std::size_t number) const {
    return FileUtil::readBytes(paths_[number]);
}

} // namespace game
