/*
 * Checks how LoginModule connects, with its retries, time limit and error texts, and how it passes
 * steps, errors and statuses to registered handlers. The connect routine runs on a scene component
 * and leaves its end in outcome, which the tests wait for while the engine runs. Attempts are
 * counted from the captured log. The fixture adds the module first, since everything goes through
 * LoginModule::Instance.
 */
#include "client/net/login/LoginModule.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/net/session/Session.h"
#include "client/ui/messages/MessageWindow.h"
#include "engine/web/TcpClient.h"
#include "messages/travel/Warps.h"
#include "server/LoopbackServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"
#include "tests/support/web/TestServer.h"

namespace game {
namespace {

class LoginModuleTest : public testing::Test {
protected:
    // Members are ready before this body runs, so scene can be used although it is declared
    // further down. Some tests use Instance at once, so it has to be set without waiting for a
    // frame.
    LoginModuleTest() { scene->start(ModuleManager::AddModule<LoginModule>()); }

    // The address is taken by value because a coroutine can outlive the string its caller passed.
    Routine connect(std::string address) {
        // Empty means still under way. Clearing it before the first wait keeps a second call from
        // returning the result of the first.
        outcome = "";
        try {
            co_await LoginModule::Instance->Connect(LoginModule::Instance->gameClient, false, address);
            outcome = "connected";
        } catch (const Exception& e) {
            outcome = e.what();
        }
    }
    // Connects without real time: the clock runs on as fast as the machine can.
    std::string connects(const std::string& address) {
        scene->start(connect(address));
        // If 60 seconds pass without an end, the empty outcome is returned and the comparison
        // fails.
        engine.until([this] { return !outcome.empty(); }, 60);
        return outcome;
    }
    std::size_t attempts() const {
        std::size_t count = 0;
        // Adds 1 for each line that begins this way, so the count depends on the exact wording of
        // the log message.
        for (const std::string& line : log.lines()) count += line.starts_with("connecting to Server: ");
        return count;
    }

    // Declared before the engine, so it also captures what the engine logs while it starts and
    // shuts down.
    const LogCapture log;
    TestEngine engine;
    Component* scene = SceneObject::create("LoginScene")->add<Component>();
    std::string outcome;
};

TEST_F(LoginModuleTest, TriesThreeTimesAndTellsWhyThereIsNoConnection) {
    // Starting and stopping a server gives an address where nobody listens, so the system refuses
    // the connection at once and its error number ends up in the text.
    TestServer closed;
    closed.stop();
    EXPECT_EQ(connects(closed.address()), "socketexception." + std::to_string(ECONNREFUSED));
    EXPECT_EQ(attempts(), 3u);
    EXPECT_EQ(connects("no address"), "connect.failed") << "whatever went wrong before";
}

TEST_F(LoginModuleTest, WaitsTenSecondsForAServerThatDoesNotAnswer) {
    TestServer busy; // the system takes a few connections for it, and then nothing
    // These clients fill the queue of pending connections, so that a further one hangs instead of
    // being refused. They are kept here because destroying them could make room again.
    std::vector<std::unique_ptr<TcpClient>> queue;
    for (int i = 0; i < 8; ++i) queue.push_back(std::make_unique<TcpClient>(TestServer::host, busy.port()));
    const double start = FrameLoop::realTime();
    EXPECT_EQ(connects(busy.address()), "connect.timeout");
    // The ten seconds cover all three attempts together, not each of them.
    EXPECT_NEAR(FrameLoop::realTime() - start, 10, 0.2);
    EXPECT_EQ(attempts(), 3u);
}

TEST_F(LoginModuleTest, LeavesAConnectionThatIsUpAsItIs) {
    LoopbackServer server;
    scene->start(connect(server.address()));
    ASSERT_TRUE(engine.soon([this] { return outcome == "connected"; })) << outcome;
    EXPECT_EQ(connects(server.address()), "connected");
    // Still one attempt after two calls: the second found the connection up and opened no other.
    EXPECT_EQ(attempts(), 1u);
}

// --- Steps and errors ---

struct Follower : Component, LoginModule::IHandler {
    // What OnProcessError returns: true tells the module that this handler has shown the error.
    bool shows = false;
    std::string told;
    void OnProcessResultSet(const LoginStep& step) override { told += toText(step.Idx()) + " "; }
    void OnProcessStateChanged(bool) override {}
    bool OnProcessError(const ErrorInfo& error) override {
        told += error.err + " ";
        return shows;
    }
    void OnProcessStatus(const std::string& status) override { told += status + " "; }
};

TEST_F(LoginModuleTest, KeepsWhatEachStepHasBrought) {
    LoginModule& login = *LoginModule::Instance;
    auto* const follower = scene->object()->add<Follower>();
    login.RegisterEventHandler(follower);
    login.SetStep(std::make_shared<LoginStep::LoginInitiated>());
    // The PGSList step, which belongs before this one, is left out. The login goes on, keeps what
    // has come and logs the one missing step; Initiated was set, so it is not reported.
    login.SetStep(std::make_shared<LoginStep::PlatformSvr_CheckAccount>());
    EXPECT_TRUE(login.platformSvr_CheckAccount() && !login.platformSvr_PGSList() && !login.user());
    const auto has = [this](const std::string& line) { return std::ranges::count(log.lines(), line); };
    EXPECT_EQ(has("Previous LoginStep is missing.  missing:PlatformSvr_PGSList cur:PlatformSvr_CheckAccount"),
              1);
    EXPECT_EQ(has("Previous LoginStep is missing.  missing:Initiated cur:PlatformSvr_CheckAccount"), 0);
    login.onStatus("waits");
    // Once unregistered, the follower must not hear "is gone", which the comparison of told below
    // proves.
    login.UnregisterEventHandler(follower);
    login.ClearStep();
    login.onStatus("is gone");
    EXPECT_EQ(follower->told, "Initiated PlatformSvr_CheckAccount waits ");
    EXPECT_FALSE(login.platformSvr_CheckAccount());
}

TEST_F(LoginModuleTest, AnErrorThatNobodyShowsComesInAMessageBox) {
    Follower* const followers[] = {scene->object()->add<Follower>(),
                                   SceneObject::create("other")->add<Follower>()};
    for (Follower* const each : followers) LoginModule::Instance->RegisterEventHandler(each);
    // One handler that shows the error is enough to keep the message box away.
    followers[0]->shows = true;
    LoginModule::Instance->onError({"timeout", "", LoginErrorType::TimeOut});
    EXPECT_EQ(followers[1]->told, "timeout ") << "also when another one shows it";
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());
    followers[0]->shows = false;
    LoopbackServer server;
    // Closing the box is to send WarpToField, so this half needs a live connection and a session
    // with a team.
    scene->start(connect(server.address()));
    ASSERT_TRUE(engine.soon([this] { return outcome == "connected"; }));
    Session::init().teamInfo = std::make_shared<TeamInfo>();
    LoginModule::Instance->onError({"timeout", "", LoginErrorType::TimeOut});
    EXPECT_TRUE(MessageWindow::isMessageWindowActive());
    MessageWindow::CloseWnd(); // as the back key does
    EXPECT_TRUE(engine.soon([&] { return !server.all<NetMsg::WarpToField>().empty(); }))
        << "back to the field";
    // The session is reached through static calls, so the team put there must not stay for later
    // tests.
    Session::release();
}

} // namespace
} // namespace game
