/*
 * Packs whole folders, unpacks archives into a folder and turns single texts into archives and
 * back. ZipFiles and UnZipFiles do their work inside succeeds, which turns exceptions into a
 * logged false; deleting the source comes afterwards and only on success. pack takes its entries
 * from GenerateFileList, where a final "/" marks an empty folder. The text functions catch
 * nothing, so their callers get the exceptions.
 */
#include "client/assets/packs/ZipUtil2.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "client/net/web/WebClientExtension.h"
#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileDescriptor.h"
#include "core/tools/FileUtil.h"
#include "engine/assets/Zip.h"
#include "engine/assets/ZipFiles.h"

namespace game {

namespace fs = std::filesystem;

namespace {

template <class Action>
bool succeeds(Action action) {
    try {
        action();
        return true;
    } catch (const std::exception& e) {
        Logger::Exception(e);
        return false;
    }
}

void pack(fs::path folder, const fs::path& target, const std::string& password) {
    constexpr int32_t level = 7;
    folder = fs::absolute(folder).lexically_normal();
    // The parent of the folder is the base for names, so the folder's own name must come last: for
    // "/a/bin/" the base is "/a", and "/a/bin/F.dat" becomes "bin/F.dat".
    if (!folder.has_filename()) folder = folder.parent_path(); // it ended with "/"
    ZipWriter archive(target);
    for (const std::string& each : ZipUtil2::GenerateFileList(folder.string())) {
        const std::string name = fs::path(each).lexically_relative(folder.parent_path()).generic_string();
        if (each.ends_with('/')) {
            archive.addFolder(name);
        } else {
            archive.addFile(name, each, level, password);
        }
    }
    archive.finish();
}

void unpackOne(ZipReader& archive, std::size_t entry, const std::string& folder) {
    std::string name = replaceAll(archive.name(entry), "\\", "/");
    while (name.starts_with("./")) name.erase(0, 2); // after a folder "." it would lead out of that
    const fs::path path = folder + FileUtil::within({}, name).string();
    fs::create_directories(path.parent_path());
    // A name such as "a/b/" has no file name; its parent path is "a/b", so that folder exists by
    // now.
    if (!path.has_filename()) return;
    std::ofstream file(path, std::ios::binary);
    archive.open(entry);
    char piece[2048];
    while (const std::size_t count = archive.read(piece)) {
        file.write(piece, static_cast<std::streamsize>(count));
    }
    // A failed write leaves the stream in a failed state, so this one test also covers the writes
    // above.
    if (!file.flush()) throw Exception("Cannot write the file " + path.string());
}

} // namespace

bool ZipUtil2::ZipFiles(const std::string& targetFolderPath, const std::string& zipFilePath,
                        const std::string& password, bool isDeleteFolder) {
    std::error_code ignored;
    if (!fs::exists(targetFolderPath, ignored)) return false;
    const bool done = succeeds([&] { pack(targetFolderPath, zipFilePath, password); });
    // A folder that can't be deleted doesn't change the result, since the archive is complete.
    if (done && isDeleteFolder) fs::remove_all(targetFolderPath, ignored);
    return done;
}

bool ZipUtil2::UnZipFiles(const std::string& zipFilePath, const std::string& unZipTargetFolderPath,
                          const std::string& password, bool isDeleteZipFile) {
    std::error_code ignored;
    if (!fs::exists(zipFilePath, ignored)) return false;
    // The reader lives only inside the lambda, so it is destroyed before the archive is deleted.
    // The first entry that fails ends the loop.
    const bool done = succeeds([&] {
        ZipReader archive(zipFilePath, password);
        for (std::size_t i = 0; i < archive.count(); ++i) unpackOne(archive, i, unZipTargetFolderPath);
    });
    if (done && isDeleteZipFile) fs::remove(zipFilePath, ignored);
    return done;
}

std::vector<std::string> ZipUtil2::GenerateFileList(const std::string& Dir) {
    std::vector<std::string> files, folders;
    for (const fs::directory_entry& entry : fs::directory_iterator(Dir)) {
        (entry.is_directory() ? folders : files).push_back(entry.path().string());
    }
    if (files.empty() && folders.empty()) return {Dir + "/"};
    std::ranges::sort(files);
    std::ranges::sort(folders);
    // Each folder's list goes behind the sorted files: with "b.txt" and "a/c.txt" in "d", the
    // result is "d/b.txt", "d/a/c.txt".
    for (const std::string& each : folders)
        std::ranges::move(GenerateFileList(each), std::back_inserter(files));
    return files;
}

bool ZipUtil2::IsFileReady(const std::string& filename) {
    const FileDescriptor file(open(filename.c_str(), O_RDONLY | O_CLOEXEC));
    struct stat facts {};
    // LOCK_NB makes flock fail at once when another holder has a lock, instead of waiting. The
    // tests run from left to right, so flock and fstat get only an open file; S_ISREG rules out
    // folders, which can be opened and locked too.
    return file.get() >= 0 && flock(file.get(), LOCK_EX | LOCK_NB) == 0 && fstat(file.get(), &facts) == 0 &&
           S_ISREG(facts.st_mode) && facts.st_size > 0;
}

std::string ZipUtil2::ZipString(const std::string& str) {
    return Zip::pack("json", str);
}

std::string ZipUtil2::UnzipString(std::string buf) {
    constexpr std::size_t longest = 64 * 1024 * 1024; // bytes
    ZipReader archive = ZipReader::of(std::move(buf));
    archive.open(0);
    std::string text;
    std::vector<char> piece(1 << 16);
    while (const std::size_t count = archive.read(piece)) {
        text.append(piece.data(), count);
        // Tested after each piece, so an archive that swells enormously is stopped soon after 64
        // MB. Exactly 64 MB still passes.
        if (text.size() > longest) throw FormatException("The text in the archive is too long");
    }
    return WebClientExtension::readText(text);
}

std::string ZipUtil2::UnzipString(std::istream& inputStream) {
    return UnzipString(std::string(std::istreambuf_iterator<char>(inputStream), {}));
}

} // namespace game
