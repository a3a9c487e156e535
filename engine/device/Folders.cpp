#include "engine/device/Folders.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <string_view>

#include "core/text/TextUtil.h"

namespace game {

std::filesystem::path Folders::data;
std::filesystem::path Folders::program;
std::filesystem::path Folders::working;
std::filesystem::path Folders::pictures;

namespace fs = std::filesystem;

namespace {

// Programs that the system starts may have no HOME, and find what the same user's others have kept.
fs::path home() {
    const char* const home = std::getenv("HOME");
    if (home && *home) return home;
    const passwd* const user = getpwuid(getuid());
    return user && user->pw_dir && *user->pw_dir == '/' ? fs::path(user->pw_dir) : fs::current_path();
}

// What the environment names, which counts only when it is a whole path; else a folder of the player's home.
fs::path configured(const char* variable, const char* usual) {
    const char* path = std::getenv(variable);
    return path && *path == '/' ? fs::path(path) : home() / usual;
}

// The desktop lets the player choose it, and names it in the player's language.
fs::path picturesFolder() {
    constexpr std::string_view entry = "XDG_PICTURES_DIR=\"";
    std::ifstream file(configured("XDG_CONFIG_HOME", ".config") / "user-dirs.dirs");
    for (std::string line; std::getline(file, line);) {
        if (!line.starts_with(entry) || !line.ends_with('"')) continue;
        return replaceAll(line.substr(entry.size(), line.size() - entry.size() - 1), "$HOME",
                          home().string());
    }
    return home() / "Pictures";
}

// The files of one player are nobody else's business.
void make(const fs::path& folder) {
    if (fs::create_directories(folder)) fs::permissions(folder, fs::perms::owner_all);
}

} // namespace

void Folders::useSystem(const std::string& name) {
    const fs::path own = configured("XDG_DATA_HOME", ".local/share") / name;
    make(own);
    data = own / "data";
    make(data);
    program = fs::read_symlink("/proc/self/exe").parent_path();
    working = fs::current_path();
    pictures = picturesFolder();
}

void Folders::useBelow(const fs::path& root) {
    data = root / "own" / "data";
    program = root / "program";
    working = root / "working";
    pictures = root / "pictures";
    for (const fs::path* folder : {&data, &program, &working, &pictures}) make(*folder);
}

} // namespace game
