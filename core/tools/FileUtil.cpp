/*
 * Reads whole files, replaces them, and copies or clears folders. Reading goes through readAll,
 * writing through replace: the new text goes into a ".new" file beside the target, under a lock
 * that openInTurn takes, and a rename then puts it in place. Readers thus meet either the old text
 * or the new one, and writers that go through here take turns where the file system has locks.
 */
#include "core/tools/FileUtil.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <fstream>
#include <system_error>

#include "core/generic/Exception.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileDescriptor.h"

namespace game::FileUtil {

namespace fs = std::filesystem;

namespace {

template <class Content>
Content readAll(const fs::path& path) {
    std::error_code error;
    const std::uintmax_t size = fs::file_size(path, error);
    Content content(error ? 0 : size, {});
    std::ifstream file(path, std::ios::binary);
    // An empty file passes, since reading 0 bytes succeeds. One that shrank after its size was
    // taken comes up short and throws.
    if (error || !file.read(reinterpret_cast<char*>(content.data()), static_cast<std::streamsize>(size))) {
        throw Exception("Cannot read the file " + path.string());
    }
    return content;
}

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

// A text is written beside the file, then it replaces that. Another program may do the same just now: one
// after the other.
FileDescriptor openInTurn(const fs::path& path) {
    for (;;) {
        FileDescriptor file(open(path.c_str(), O_CREAT | O_WRONLY | O_CLOEXEC, 0666));
        if (file.get() < 0) return {};
        flock(file.get(), LOCK_EX); // some file systems have no such thing
        struct stat mine {
        }, there{}; // who was before may have given it its name
        const bool isThere = fstat(file.get(), &mine) == 0 && stat(path.c_str(), &there) == 0;
        // The previous holder of the lock may have renamed this very file onto the target, and
        // writing to it would damage the finished text. If device and inode no longer match the
        // path, the descriptor is closed, which frees the lock, and the next round opens the path
        // anew.
        if (isThere && mine.st_ino == there.st_ino && mine.st_dev == there.st_dev) return file;
    }
}

bool writeAll(int file, std::string_view text) {
    while (!text.empty()) {
        // May take fewer bytes than offered: of 10 perhaps 4, and the next round offers the other
        // 6. An interrupted call is repeated.
        const ssize_t count = write(file, text.data(), text.size());
        if (count < 0 && errno != EINTR) return false;
        if (count > 0) text.remove_prefix(static_cast<std::size_t>(count));
    }
    return true;
}

void replace(const fs::path& path, std::string_view text, bool isPrivate) {
    const fs::path written = path.string() + ".new";
    const FileDescriptor file = openInTurn(written);
    const int fd = file.get();
    // Emptied only now that the lock is held: O_TRUNC on opening would wipe what another program
    // is still writing. A private file gets its mode before its text.
    const bool isReady = fd >= 0 && ftruncate(fd, 0) == 0 && (!isPrivate || fchmod(fd, 0600) == 0);
    if (!isReady || !writeAll(fd, text)) throw Exception("Cannot write the file " + path.string());
    fs::rename(written, path);
}

} // namespace

std::string readText(const fs::path& path) {
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    std::string text = readAll<std::string>(path);
    if (text.starts_with(byteOrderMark)) text.erase(0, byteOrderMark.size());
    return text;
}

std::vector<uint8_t> readBytes(const fs::path& path) {
    return readAll<std::vector<uint8_t>>(path);
}

fs::path within(const fs::path& folder, std::string_view name) {
    // Dots are resolved as text, so the file need not exist: "a/../b" passes as "b", while
    // "a/../../b" becomes "../b" and throws.
    const fs::path below = fs::path(name).lexically_normal();
    if (below.is_absolute() || (!below.empty() && *below.begin() == "..")) {
        throw ArgumentException("A file outside of its folder: " + std::string(name));
    }
    return folder / name;
}

void writeText(const fs::path& path, std::string_view text) {
    replace(path, text, false);
}
void writePrivateText(const fs::path& path, std::string_view text) {
    replace(path, text, true);
}

void CopyDirectory(std::string_view SourcePath, std::string_view DestinationPath) {
    const fs::path source = replaceAll(SourcePath, "\\", "/");
    const fs::path destination = replaceAll(DestinationPath, "\\", "/");
    // Listed before anything is written, since the destination may lie in the source.
    const std::vector<fs::path> paths = listAll(source);
    fs::create_directories(destination);
    for (const fs::path& path : paths) {
        // From "a" to "d", the file "a/b/c.txt" goes to "d/b/c.txt". Its folder "d/b" exists by
        // then because listAll names folders first.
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
    // Works only once the folder is empty, hence after the loop.
    if (deleteParent) fs::remove(path);
}

} // namespace game::FileUtil
