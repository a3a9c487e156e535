/*
 * Walks the table folder and logs files whose content would go missing unnoticed: empty ones, ones
 * with two known endings, and ones in the top folder that no loader is named after. The folders
 * are gathered first, then the files of each are looked at. Data::loaders has to be filled before,
 * since names are compared with it.
 */
#include "data/loading/FileFaults.h"

#include <algorithm>
#include <filesystem>

#include "core/log/Logger.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/framework/Data.h"
#include "data/loading/ILoader.h"

namespace game {

// Whoever saves "Story.csv" where endings are hidden has "Story.csv.txt", and rows in a file with a name of
// its own are in no table.
static void nameUnreadFile(const std::filesystem::path& file, bool isTable) {
    constexpr std::string_view endings[] = {".csv", ".txt", ".json", ".bytes"};
    const auto isEnding = [&](const std::filesystem::path& each) {
        return std::ranges::find(endings, each.string()) != std::end(endings);
    };
    const std::filesystem::path name = file.stem();
    if (!isEnding(file.extension())) return; // copies that editors keep
    // stem() cuts off only the last ending, so Story.csv.txt leaves Story.csv, whose extension is
    // in the list again.
    if (isEnding(name.extension())) {
        // With the properly named file beside it, the odd one may be a mere copy and gets a
        // warning; without it, the table's content is missing, which is an error.
        const bool isCopy = std::filesystem::exists(file.parent_path() / name); // which may be meant
        const std::string fault = file.string() + " has two endings, so nobody reads it";
        return isCopy ? Logger::Warning(fault) : Logger::Error(fault);
    }
    const auto isIt = [&](const auto& loader) { return loader->name() == name.string(); };
    // Only files directly in the table folder bear a loader's name; those in sub-folders are taken
    // by folder.
    if (isTable && file.extension() != ".json" && std::ranges::none_of(Data::loaders, isIt))
        Logger::Warning(file.string() + " is not read: no table has its name");
}

void nameFileFaults() {
    using Files = FileSystemDataProvider;
    const std::string all = Files::getFolder("cab_table");
    std::vector<std::string> folders{all};
    for (const auto& entry : std::filesystem::recursive_directory_iterator(all)) {
        if (entry.is_directory()) folders.push_back(entry.path().string());
    }
    for (const std::string& folder : folders) {
        for (const std::string& file : Files::GetFilteredFileList("", folder)) {
            if (std::filesystem::file_size(file) == 0) Logger::Error(file + " is empty");
            nameUnreadFile(file, folder == all);
        }
    }
}

} // namespace game
