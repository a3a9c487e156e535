/*
 * Tests how the program ends and how it hands addresses to the system's browser. A request to quit
 * first asks mayQuit; if granted, the quitting event reaches its listeners during a later frame.
 * For the browser, a script placed first in PATH stands in for xdg-open and records what it was
 * given.
 */
#include "engine/device/Application.h"

#include <gtest/gtest.h>

#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

struct Farewell : Component {
    int count = 0;
    void onEnable() override {
        listen(Application::quitting, [this] { ++count; });
    }
};

TEST(Application, EndsUnlessRefused) {
    TestEngine engine;
    auto* farewell = SceneObject::create("object")->add<Farewell>();
    bool allowed = false;
    // Reads the flag by reference, so changing it below changes the next answer.
    Application::mayQuit = [&] { return allowed; };
    Application::quit();
    engine.frames(1);
    EXPECT_FALSE(Application::isQuitting());
    EXPECT_EQ(farewell->count, 0);

    allowed = true;
    Application::quit();
    // A second request before the next frame must not raise the event twice.
    Application::quit();
    EXPECT_TRUE(Application::isQuitting());
    EXPECT_EQ(farewell->count, 0); // whoever asked goes on first
    engine.frames(2);
    EXPECT_EQ(farewell->count, 1);
}

TEST(Application, OpensAddressesInTheBrowserWithoutAShell) {
    TestEngine engine;
    const TempFolder& folder = engine.device.folder;
    // Records the number of arguments and the first of them. A leading "1|" shows that the address
    // arrived whole, though it contains spaces.
    folder.write("bin/xdg-open",
                 "#!/bin/sh\nprintf '%s|%s' \"$#\" \"$1\" >'" + folder.path.string() + "/opened'\n");
    std::filesystem::permissions(folder.path / "bin/xdg-open", std::filesystem::perms::owner_all);
    const std::string path = std::getenv("PATH");
    setenv("PATH", ((folder.path / "bin").string() + ":" + path).c_str(), 1);
    const LogCapture log;

    class : public Browser {
    } browser; // the real one
    const char* const refused[] = {"--version", "/etc/passwd", "FILE:///etc/passwd", "steam://run/1", ""};
    for (const char* each : refused) browser.open(each);
    EXPECT_EQ(log.lines().size(), std::size(refused));
    browser.open("https://game.test/?a=$(id)&b=\"; id \\");
    // The script runs as a process of its own, so its file appears some time after open returns.
    EXPECT_TRUE(engine.soon([&] { return !folder.read("opened").empty(); }));
    // The quote and the backslash are percent-encoded, while $(id) arrives as written because no
    // shell has expanded it.
    EXPECT_EQ(folder.read("opened"), "1|https://game.test/?a=$(id)&b=%22; id %5C");
    setenv("PATH", path.c_str(), 1);
}

} // namespace
} // namespace game
