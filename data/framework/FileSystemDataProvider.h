#pragma once

#include <string>
#include <string_view>

namespace game {

// Finds and reads data files. An asset-folder name such as "cab_table" stands for a folder on disk. Set it up
// at start-up; from then on all threads may read.
class FileSystemDataProvider {
public:
    // A sub-folder whose files win over those of the same name beside it. Empty for none.
    static std::string overrideDir;

    // Takes the place of the default folder of that name.
    static void addAssetBundleFolder(std::string_view assetBundleName, std::string folder);

    // The registered folder if it is an absolute path, else "CustomAssetBundles/table" for "cab_table".
    static std::string getFolder(std::string_view assetBundleName);

    // The whole text of a file. A missing one is logged and gives the empty text; a path without an extension
    // throws.
    static std::string loadCSV(std::string_view assetBundleName, std::string_view path);
};

} // namespace game
