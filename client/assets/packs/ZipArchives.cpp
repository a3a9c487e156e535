/*
 * Packs a folder or a list of files into a zip archive and unpacks one over many frames. Both ways
 * of packing create the target's folder, add entries to a ZipWriter and then call finish.
 * CreateZip lets exceptions out, whereas CreateZipWithFiles logs them and returns false.
 */
#include <algorithm>
#include <fstream>

#include "client/assets/packs/CompressHelper.h"
#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/tools/FileUtil.h"
#include "engine/assets/ZipFiles.h"

namespace game::CompressHelper {

namespace fs = std::filesystem;

namespace {

// The files of a folder, then those of the folders in it.
void addFolder(ZipWriter& archive, const fs::path& root, const fs::path& folder, int32_t level) {
    std::vector<fs::path> files, folders;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
        (entry.is_directory() ? folders : files).push_back(entry.path());
    }
    // The directory iterator promises no order; sorting gives the same folder the same order of
    // entries each time.
    std::ranges::sort(files);
    std::ranges::sort(folders);
    for (const fs::path& file : files) {
        archive.addFile(file.lexically_relative(root).generic_string(), file, level);
    }
    for (const fs::path& each : folders) addFolder(archive, root, each, level);
}

void makeFolderOf(const fs::path& file) {
    if (file.has_parent_path()) fs::create_directories(file.parent_path());
}

} // namespace

void CreateZip(const fs::path& outPathname, const fs::path& folderName, int32_t zipLevel) {
    makeFolderOf(outPathname);
    ZipWriter archive(outPathname);
    addFolder(archive, folderName, folderName, zipLevel);
    archive.finish();
}

bool CreateZipWithFiles(const fs::path& zipFilePath, const std::string& password,
                        const std::vector<std::string>& files) {
    constexpr int32_t level = 5;
    try {
        makeFolderOf(zipFilePath);
        ZipWriter archive(zipFilePath);
        for (const std::string& file : files) {
            // Each string is both the path to read and the entry's name. One that ends with "/"
            // adds just a folder entry, not the files in it.
            if (file.ends_with('/')) {
                archive.addFolder(file);
            } else {
                archive.addFile(file, file, level, password);
            }
        }
        archive.finish();
        return true;
    } catch (const std::exception& e) {
        Logger::Exception(e);
        std::error_code ignored;
        // With the error code, a failed removal doesn't throw out of the handler.
        fs::remove(zipFilePath, ignored);
        return false;
    }
}

// The paths are taken by value, because the coroutine still needs them when its caller's arguments
// may be gone. Each piece of up to bufferSize bytes is followed by a wait for the next frame.
Routine ExtractZipFileInSteps(fs::path zipPath, fs::path targetDirectory, std::size_t bufferSize) {
    fs::create_directories(targetDirectory);
    ZipReader archive(zipPath);
    std::vector<char> piece(bufferSize);
    for (std::size_t i = 0; i < archive.count(); ++i) {
        const fs::path path = FileUtil::within(targetDirectory, archive.name(i));
        if (!path.has_filename()) {
            fs::create_directories(path);
            continue;
        }
        // An archive may list a file without an entry for its folder.
        fs::create_directories(path.parent_path());
        std::ofstream file(path, std::ios::binary);
        archive.open(i);
        while (const std::size_t count = archive.read(piece)) {
            file.write(piece.data(), static_cast<std::streamsize>(count));
            if (!file.flush()) throw Exception("Cannot write the file " + path.string());
            co_await nextFrame();
        }
        // Empty files skip the loop above, so this wait keeps many of them from landing in a
        // single frame.
        co_await nextFrame();
    }
}

} // namespace game::CompressHelper
