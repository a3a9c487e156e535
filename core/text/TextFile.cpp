/*
 * Reads and writes whole files as bytes, without translating line ends, and reports failures as
 * exceptions. Writing goes through a neighbouring file that is then renamed over the target.
 */
#include "core/text/TextFile.h"

#include <cstdint>
#include <fstream>
#include <system_error>

#include "core/generic/Exception.h"

namespace game {

std::string readTextFile(const std::filesystem::path& path) {
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    std::error_code error;
    const std::uintmax_t size = std::filesystem::file_size(path, error);
    std::string text(error ? 0 : size, '\0');
    std::ifstream file(path, std::ios::binary);
    // Reading fewer bytes than the measured size also counts as a failure.
    if (error || !file.read(text.data(), static_cast<std::streamsize>(size))) {
        throw Exception("Cannot read the file " + path.string());
    }
    if (text.starts_with(byteOrderMark)) text.erase(0, byteOrderMark.size());
    return text;
}

void writeTextFile(const std::filesystem::path& path, std::string_view text) {
    std::filesystem::path written = path;
    written += ".new";
    std::ofstream file(written, std::ios::binary);
    file.write(text.data(), static_cast<std::streamsize>(text.size()));
    // Closing flushes what is still buffered, so the check below sees those errors too, before the
    // old file is replaced.
    file.close();
    if (!file) throw Exception("Cannot write the file " + path.string());
    std::filesystem::rename(written, path);
}

} // namespace game
