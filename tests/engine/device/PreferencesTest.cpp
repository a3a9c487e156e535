/*
 * Tests the stored preferences: what survives a restart, what happens to a damaged file, and how
 * two programs share one file. A restart is imitated by making the store forget what it has read,
 * so the next access goes back to disk. Several tests rewrite the file behind the store's back, as
 * a crash or another client would. Values are read with a default, which also shows whether a key
 * was found.
 */
#include "engine/device/Preferences.h"

#include <gtest/gtest.h>

#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

namespace fs = std::filesystem;

// Forgets what was read, as after a new start of the program.
void forgetWhatWasRead() {
    // The store is asked once while the folder is empty, which makes it drop what it holds for the
    // real one. With the folder back in place, the next access reads the file again.
    const fs::path data = std::exchange(Folders::data, {});
    Preferences::has("");
    Folders::data = data;
}

TEST(Preferences, StayOverARestart) {
    TestEngine engine;
    Preferences::set("language", 0);
    Preferences::set("far", int64_t{1} << 60);
    Preferences::set("name", "line\n\"quoted\" 검");
    Preferences::set("gone", 5);
    Preferences::remove("gone");
    // Changes are written by running a frame, without a call to save.
    engine.frames(1);
    forgetWhatWasRead();

    EXPECT_TRUE(Preferences::has("language")); // 0 is not the same as absent
    EXPECT_EQ(Preferences::number("language", 7), 0);
    EXPECT_EQ(Preferences::number("gone", 7), 7);
    EXPECT_EQ(Preferences::number("far"), int64_t{1} << 60);
    // A text is not taken for a number, so the default is returned.
    EXPECT_EQ(Preferences::number("name", 7), 7);
    EXPECT_EQ(Preferences::text("name"), "line\n\"quoted\" 검");

    const fs::path file = Folders::data / "preferences.json";
    EXPECT_EQ(fs::status(file).permissions(), fs::perms::owner_read | fs::perms::owner_write);
}

TEST(Preferences, AreThoseOfTheLastStartWhenTheFileIsDamaged) {
    TestEngine engine;
    Preferences::set("guest", "key");
    Preferences::save();
    // The new start matters here: the copy kept for emergencies is the state from before it, with
    // guest but without volume.
    forgetWhatWasRead();
    Preferences::set("volume", 30);
    Preferences::save();
    engine.device.folder.write("own/data/preferences.json", ""); // the power has failed
    // Runs twice, because the first start must not replace the good copy with the damaged file.
    for (int start = 0; start < 2; ++start) {
        forgetWhatWasRead();
        EXPECT_EQ(Preferences::text("guest"), "key");
        // The volume was set after the copy was made, so the default is returned.
        EXPECT_EQ(Preferences::number("volume", 100), 100);
    }
    EXPECT_EQ(fs::status(Folders::data / "preferences.json.kept").permissions(),
              fs::perms::owner_read | fs::perms::owner_write);
}

// Two clients of a new player start at once. Each key here is what one of them knows alone.
TEST(Preferences, OfTwoClientsAreAllKept) {
    TestEngine engine;
    const std::string file = "own/data/preferences.json";
    Preferences::set("language", 2);
    Preferences::set("volume", 30);
    Preferences::save();
    // Plays the other client, which writes while this one still holds its older values in memory.
    engine.device.folder.write(file, R"({"language": 2, "guest": "theirs", "volume": 50})");
    Preferences::set("language", 1);
    Preferences::save();
    // Saving takes over the key that the other client has added instead of writing back just the
    // values known here.
    EXPECT_EQ(Preferences::text("guest"), "theirs");

    engine.device.folder.write(file, R"({"language": 1, "account": "theirs"})");
    // The value in the file wins over the offered one, although this client had not read it
    // before. Both clients thus end up with the same account.
    EXPECT_EQ(Preferences::keepFirst("account", "mine"), "theirs");
    EXPECT_EQ(Preferences::keepFirst("other", "mine"), "mine");
    forgetWhatWasRead();
    EXPECT_EQ(Preferences::text("account"), "theirs");
    EXPECT_EQ(Preferences::text("other"), "mine");
    EXPECT_EQ(Preferences::number("language"), 1);
}

TEST(Preferences, StartAnewWhenTheFileIsDamaged) {
    TestEngine engine;
    Preferences::set("key", "secret");
    Preferences::save();
    const std::string file = "own/data/preferences.json";
    const std::string text = engine.device.folder.read(file);
    // Cuts off the end, so the text is no longer complete JSON.
    engine.device.folder.write(file, text.substr(0, text.size() - 4));
    forgetWhatWasRead();

    const LogCapture log;
    EXPECT_EQ(Preferences::text("key", "none"), "none");
    ASSERT_EQ(log.lines().size(), 1u);
    // The message about the damage must not repeat the file's content, which may hold a player's
    // key.
    EXPECT_EQ(log.lines()[0].find("secret"), std::string::npos);
    Preferences::set("key", "new");
    // A damaged file must not hinder later saving.
    Preferences::save();
    forgetWhatWasRead();
    EXPECT_EQ(Preferences::text("key"), "new");
}

} // namespace
} // namespace game
