/*
 * Tests the device's id, language and memory, and the folders chosen from the environment.
 * Variable changes the environment for one scope, so the system's answers can be staged and are
 * put back afterwards. The folder tests point HOME and the XDG variables into a temporary folder
 * before they call useSystem, and then compare the paths it has set.
 */
#include "engine/device/Device.h"

#include <gtest/gtest.h>
#include <pwd.h>
#include <unistd.h>

#include "tests/support/TestEngine.h"

namespace game {
namespace {

namespace fs = std::filesystem;

// An environment variable, while this lives.
class Variable {
public:
    // Keeps the pointer to the name, which therefore has to outlive the object; the callers pass
    // literals.
    Variable(const char* name, const std::string& value) : name_(name) {
        const char* before = std::getenv(name);
        // Copied into a string, because setenv may invalidate what getenv returned.
        if (before) before_ = before;
        setenv(name, value.c_str(), 1);
    }
    ~Variable() {
        if (before_) {
            setenv(name_, before_->c_str(), 1);
        } else {
            // A variable that was absent is removed again, since being set to an empty value is a
            // different state.
            unsetenv(name_);
        }
    }

private:
    const char* name_;
    std::optional<std::string> before_;
};

TEST(Device, IsKnownByOneIdAndTheSystemsLanguage) {
    TestEngine engine;
    const std::string id = Device::id();
    EXPECT_EQ(id.size(), 32u);
    EXPECT_EQ(Device::id(), id);
    // The id is stored in the preferences, so it can be found again after a restart.
    EXPECT_NE(engine.device.folder.read("own/data/preferences.json").find(id), std::string::npos);

    // The encoding behind "." and the modifier behind "@" are dropped, and "_" becomes "-". "C"
    // names no language and leaves the culture as it was.
    const std::pair<const char*, const char*> cases[] = {
        {"ko_KR.UTF-8", "ko-KR"}, {"de", "de"}, {"sr_RS@latin", "sr-RS"}, {"C.UTF-8", "en-US"}};
    for (const auto& [system, culture] : cases) {
        const Variable language("LC_ALL", system);
        // Set anew for each case, or the last one would still show sr-RS from the case before.
        Device::culture = "en-US";
        Device::useSystemCulture();
        EXPECT_EQ(Device::culture, culture) << system;
    }
}

TEST(Device, KnowsItsMemory) {
    EXPECT_GT(Device::totalMemory(), Device::availableMemory());
    EXPECT_GT(Device::availableMemory(), 0u);
#if !__has_feature(address_sanitizer) // which brings a memory of its own
    const uint64_t before = Device::usedMemory();
    // Filling the string writes to its memory, so the pages are really in use and are counted.
    const std::string much(50'000'000, 'x');
    const std::string* const volatile seen = &much; // or an optimiser leaves it out
    EXPECT_GE(Device::usedMemory(), before + seen->size());
#endif
}

TEST(Folders, AreWhereTheSystemWantsThem) {
    TestEngine engine;
    const TempFolder& folder = engine.device.folder;
    const std::string home = (folder.path / "home").string();
    folder.write("home/.config/user-dirs.dirs", "# folders\nXDG_PICTURES_DIR=\"$HOME/Bilder\"\n");
    // An empty XDG_CONFIG_HOME counts as unset and leads to ~/.config. The XDG rules also ignore a
    // relative path, so the data goes to ~/.local/share.
    const Variable variables[] = {{"HOME", home}, {"XDG_CONFIG_HOME", ""}, {"XDG_DATA_HOME", "not/whole"}};

    Folders::useSystem("a game");
    EXPECT_EQ(Folders::data, home + "/.local/share/a game/data");
    // Other users of the machine must not get into the game's folder.
    EXPECT_EQ(fs::status(Folders::data.parent_path()).permissions(), fs::perms::owner_all);
    EXPECT_TRUE(fs::is_directory(Folders::data));
    EXPECT_EQ(Folders::pictures, home + "/Bilder");
    EXPECT_TRUE(fs::exists(Folders::program / "engine_tests"));
}

// Else a server that the system starts does not find the accounts of one that its operator has started.
TEST(Folders, AreTheUsersAlsoWithoutTheEnvironmentOfHisTerminal) {
    TestEngine engine;
    const std::string empty = engine.device.folder.path;
    // With HOME empty, the home folder comes from the user's account entry. The other two lead to
    // a temporary folder, which has no user-dirs.dirs, so the name falls back to Pictures.
    const Variable variables[] = {{"HOME", ""}, {"XDG_CONFIG_HOME", empty}, {"XDG_DATA_HOME", empty}};
    Folders::useSystem("a game");
    EXPECT_EQ(Folders::pictures, fs::path(getpwuid(getuid())->pw_dir) / "Pictures");
}

} // namespace
} // namespace game
