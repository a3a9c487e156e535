#include "core/tools/FileUtil.h"

#include <fcntl.h>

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

// A text is written there, then it replaces the file.
fs::path beside(const fs::path& path) {
    return path.string() + ".new";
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
    const fs::path below = fs::path(name).lexically_normal();
    if (below.is_absolute() || (!below.empty() && *below.begin() == "..")) {
        throw ArgumentException("A file outside of its folder: " + std::string(name));
    }
    return folder / name;
}

void writeText(const fs::path& path, std::string_view text) {
    const fs::path written = beside(path);
    std::ofstream file(written, std::ios::binary);
    file.write(text.data(), static_cast<std::streamsize>(text.size()));
    file.close();
    if (!file) throw Exception("Cannot write the file " + path.string());
    fs::rename(written, path);
}

void writePrivateText(const fs::path& path, std::string_view text) {
    const fs::path written = beside(path);
    fs::remove(written);
    // Made with these rights, which writing leaves as they are.
    const FileDescriptor file(open(written.c_str(), O_CREAT | O_EXCL | O_CLOEXEC, S_IRUSR | S_IWUSR));
    if (file.get() < 0) throw Exception("Cannot write the file " + path.string());
    writeText(path, text);
}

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
