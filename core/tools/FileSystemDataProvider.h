#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// Finds and reads data files. An asset-folder name such as "cab_table" stands for a folder on disk. Paths are
// within it or begin with it, may hold backslashes, and a file whose name is all in lower case is found under
// any. Set it up at start-up; from then on all threads may read.
class FileSystemDataProvider {
public:
    // A sub-folder whose files win over those of the same name beside it. Empty for none.
    static std::string overrideDir;

    // Whether people edit the files here, with editors and spreadsheets. What these add is then no part of
    // the game: files beside an open one, such as its lock, and lines of mere commas where table rows were
    // deleted.
    static inline bool areEdited = false;

    // The folder of all default folders, "CustomAssetBundles" at first.
    static void setBaseDir(std::string_view dir);

    // Takes the place of the default folder of that name, if it is an absolute path. An empty one ends that.
    static void addAssetBundleFolder(std::string_view assetBundleName, std::string folder);
    static bool hasAssetBundleFolder(std::string_view assetBundleName);
    // "CustomAssetBundles/table" for "cab_table".
    static std::string getFolder(std::string_view assetBundleName);

    static bool hasFile(std::string_view assetBundleName, std::string_view path);
    // The whole text of a file. A missing one is logged and gives the empty text; a path without an extension
    // throws.
    static std::string loadCSV(std::string_view assetBundleName, std::string_view path);
    // All bytes of a file, none when it is missing.
    static std::vector<uint8_t> loadBinary(std::string_view assetBundleName, std::string_view path,
                                           bool logError);

    // The paths of the folder's files by name, then of those that win over them. Without an extension
    // (".csv") all but the ".meta" files.
    static std::vector<std::string> listFiles(std::string_view assetBundleName, std::string_view subfolder,
                                              std::string_view extension);
    // The same for one directory. Empty when there is none.
    static std::vector<std::string> GetFilteredFileList(std::string_view extension,
                                                        const std::string& directory);

    static std::string MakeSlash(std::string_view path);
};

} // namespace game
