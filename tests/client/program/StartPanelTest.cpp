/*
 * Drives StartPanel through whole starts against LoopbackServer, a server on this machine, and
 * compares the last line that it shows. A test sets the settings or the address first, calls
 * start(), and waits with outcome(); triesAgain() presses the button and waits anew. The folders,
 * the modules and the address of the server are shared by the whole program, so the fixture sets
 * them up and clears modules and address at the end.
 */
#include "tools/Client/StartPanel.h"

#include <gmock/gmock.h>

#include "client/app/status/VersionCheckModule.h"
#include "client/assets/data/DataLoadHelper.h"
#include "client/login/LoginModule.h"
#include "client/net/SyncedClock.h"
#include "core/tools/FileUtil.h"
#include "messages/login/Auth.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/TimeSync.h"
#include "server/LoopbackServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestEngine.h"
#include "tools/Client/SampleFiles.h"

namespace game {
namespace {

// A player who starts the program, reads what it says, mends that and tries again.
class StartPanelTest : public testing::Test {
protected:
    StartPanelTest() { Folders::program = sampleDataDir().parent_path(); }
    // This runs while the members still exist, so the modules are released before the engine goes.
    // The address is static and would otherwise lead the next test to a server that is gone.
    ~StartPanelTest() override {
        ModuleManager::Release();
        ModuleManager::ClearError();
        VersionCheckModule::testLoginServer.clear();
    }

    void settings(const std::string& text) { FileUtil::writeText(Folders::data / "ServerStatus.json", text); }
    void start() {
        useSampleFiles();
        panel = SceneObject::create("start")->add<StartPanel>();
        panel->object()->keepAcrossScenes();
        panel->wantsSamples = true; // these servers have no characters
    }
    // The last line, once the start is over.
    std::string outcome() {
        // Returns at once if the panel is ready or has failed already; whoever waits for a change
        // must first see the old state end.
        engine.soon([this] { return panel->ready() || panel->failed(); });
        return panel->lines().back();
    }
    std::string triesAgain() {
        engine.frames(1);
        engine.click(panel->panel().root()->find("Try again"));
        // Lets the click take effect before outcome() looks, for a failure that still stood would
        // give the old line back.
        engine.frames(1);
        return outcome();
    }

    const LogCapture log;
    const TestClock clock{TestClock::utc(2026, 1, 1)}; // and puts the clock back at the end
    TestEngine engine;
    StartPanel* panel = nullptr;
};

TEST_F(StartPanelTest, TellsWhatIsWrongUntilThePlayerIsConnected) {
    // The JSON breaks off in the middle, so it cannot be parsed.
    settings(R"({"ServerInfo": {"ServerState": )");
    start();
    EXPECT_EQ(outcome(), "The settings of the servers cannot be read.");
    settings(R"({"ServerInfo": {"ServerState": {"State": "Closed", "Message": "Back at noon"}}})");
    EXPECT_EQ(triesAgain(), "Back at noon");

    auto server = std::make_unique<LoopbackServer>();
    settings(R"({"ServerInfo": {"ServerState": {"State": "Normal"}, "AuthServer": {"LoginServerAddr": ")" +
             server->address() + R"("}}})");
    // The server was started for its address alone. Once it has stopped, nobody listens there, and
    // the connection is refused.
    server->stop();
    EXPECT_EQ(triesAgain(), "No connection to the server: Connection refused");
    // From here on this address counts, and no longer the one in the settings.
    VersionCheckModule::testLoginServer = "nowhere";
    EXPECT_EQ(triesAgain(), "That is no address of a server.");

    server = std::make_unique<LoopbackServer>();
    VersionCheckModule::testLoginServer = server->address();
    // Sign-in gets as far as the game server, whose answer carries the error; its text is shown as
    // it is.
    server->answer<NetMsg::AuthToGameServer>([](const NetMsg::AuthToGameServer& auth) {
        auto refusal = std::make_shared<NetMsg::AuthToGameServer::Result>(&auth);
        refusal->errmsg = "The server is full";
        return refusal;
    });
    EXPECT_EQ(triesAgain(), "The server is full");
}

TEST_F(StartPanelTest, ASilentServerEndsTheSignIn) {
    LoopbackServer server;
    VersionCheckModule::testLoginServer = server.address();
    server.silent = true;
    start();
    const double begin = FrameLoop::realTime();
    EXPECT_EQ(outcome(), "The server does not answer.");
    // Real time, as the panel must give up by itself within this limit.
    EXPECT_LT(FrameLoop::realTime() - begin, 12);
    server.silent = false;
    EXPECT_EQ(triesAgain(), "Ready");
}

TEST_F(StartPanelTest, MakesTablesThatWereCutShortAnew) {
    start();
    EXPECT_EQ(outcome(), "Ready");
    const auto pack =
        Folders::data / "sampletables" / ("tables_" + DataLoadHelper::currentEdition() + ".bin");
    const auto size = std::filesystem::file_size(pack);
    std::filesystem::resize_file(pack, size / 2);
    // start() makes another panel and forgets the pointer to this one, so it has to go first.
    panel->object()->destroy();
    start();
    EXPECT_EQ(outcome(), "Ready");
    // The old size shows that the halved file was made anew and not merely put up with.
    EXPECT_EQ(std::filesystem::file_size(pack), size);
}

TEST_F(StartPanelTest, NamesAFaultyTableAtEveryStart) {
    const TempFolder program;
    FileUtil::CopyDirectory((Folders::program / "sampledata").string(),
                            (program.path / "sampledata").string());
    program.write("sampledata/cab_table/ArenaTable.txt", R"({"datas": {"normal": null}})");
    Folders::program = program.path;
    for (int i = 0; i < 2; ++i) {
        // Hides the fixture's log and takes nothing below an error, afresh in each round.
        const LogCapture log(Logger::levelError);
        useSampleFiles();
        EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("ArenaTable.txt has a key without")));
    }
}

TEST_F(StartPanelTest, SignsInAndFollowsTheServersClock) {
    LoopbackServer server;
    VersionCheckModule::testLoginServer = server.address();
    start();
    EXPECT_EQ(outcome(), "Ready");
    EXPECT_EQ(server.all<NetMsg::Auth>().size(), 1u);
    EXPECT_EQ(server.all<NetMsg::TimeSync>().size(), 3u);
    EXPECT_EQ(TimeUtil::GetTickProvider(), SyncedClock::instance());
    EXPECT_EQ(GameClient::Instance, LoginModule::Instance->gameClient);
    // After the sign-in the connection to the login server is closed, and the one to the game
    // server goes on.
    EXPECT_FALSE(LoginModule::Instance->loginClient->IsConnected(false));

    server.hangUp();
    // outcome() alone would return at once here, since the panel is still ready; the loss has to
    // be noticed first.
    engine.soon([this] { return panel->failed(); });
    EXPECT_EQ(outcome(), "The connection to the server is lost.");
    EXPECT_EQ(triesAgain(), "Ready");
}

} // namespace
} // namespace game
