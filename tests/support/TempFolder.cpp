/*
 * Makes a folder of its own for each owner, reads and writes files below it, and removes it with
 * all its contents.
 */
#include "tests/support/TempFolder.h"

#include <cstdlib>
#include <fstream>
#include <iterator>

namespace game {

namespace fs = std::filesystem;

namespace {

fs::path makeFolder() {
    std::string path = (fs::temp_directory_path() / "test-XXXXXX").string();
    // mkdtemp writes the final name over the X's in this very string, which is why path is
    // returned afterwards.
    if (!mkdtemp(path.data()))
        throw fs::filesystem_error("mkdtemp", path, std::error_code(errno, std::generic_category()));
    return path;
}

} // namespace

TempFolder::TempFolder() : path(makeFolder()) {}

TempFolder::~TempFolder() {
    // With an error code remove_all reports failure without throwing, which a destructor must not
    // do.
    std::error_code ignored;
    fs::remove_all(path, ignored);
}

void TempFolder::write(const std::string& name, std::string_view text) const {
    fs::create_directories((path / name).parent_path());
    std::ofstream(path / name, std::ios::binary) << text;
}

std::string TempFolder::read(const std::string& name) const {
    std::ifstream file(path / name, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

} // namespace game
