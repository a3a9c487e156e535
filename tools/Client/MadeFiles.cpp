/*
 * A folder counts as whole while its file "hash" matches a description of the program, the sources
 * and the bytes of the other files. finish writes that description, and areWhole computes it anew
 * and compares, so finish has to come after the last file is written.
 */
#include "tools/Client/MadeFiles.h"

#include <algorithm>
#include <vector>

#include "core/text/Base64.h"
#include "core/tools/FileUtil.h"
#include "sync/codec/Hash.h"

namespace game::MadeFiles {

namespace fs = std::filesystem;

static fs::path markOf(const fs::path& folder) {
    return folder / "hash";
}

// Another build may read the same sources into another form.
static std::string build() {
    std::error_code isBeingReplaced;
    // With the error code a failure gives the earliest file time instead of an exception.
    const auto written = fs::last_write_time(fs::read_symlink("/proc/self/exe"), isBeingReplaced);
    return std::to_string(written.time_since_epoch().count());
}

static std::string describe(const fs::path& folder, const std::string& sources) {
    std::vector<fs::path> files;
    // The mark is left out, as it cannot contain its own hash.
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file() && entry.path() != markOf(folder)) files.push_back(entry.path());
    // Directories are listed in no fixed order, but the MD5 depends on it.
    std::ranges::sort(files);
    Hash::MD5 md5;
    for (const fs::path& file : files) md5.Add(FileUtil::readBytes(file));
    return build() + "\n" + sources + "\n" + toBase64(md5.Finish());
}

bool areWhole(const fs::path& folder, const std::string& sources) {
    const fs::path mark = markOf(folder);
    return fs::exists(mark) && FileUtil::readText(mark) == describe(folder, sources);
}

void finish(const fs::path& folder, const std::string& sources) {
    FileUtil::writeText(markOf(folder), describe(folder, sources));
}

} // namespace game::MadeFiles
