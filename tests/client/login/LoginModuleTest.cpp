/*
 * Checks how the login module connects: three attempts, a limit on the waiting, and no new attempt
 * while a connection is up. connect() runs as a coroutine and leaves its result in outcome,
 * connects() turns frames until it is there, and the attempts are counted from the log.
 */
#include "client/login/LoginModule.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "engine/web/TcpClient.h"
#include "server/LoopbackServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestServer.h"

namespace game {
namespace {

class LoginModuleTest : public testing::Test {
protected:
    // The module is reached through a static Instance, so errors of earlier tests are cleared here
    // and the modules are released at the end.
    LoginModuleTest() {
        ModuleManager::ClearError();
        scene->start(ModuleManager::AddModule<LoginModule>());
    }
    ~LoginModuleTest() override { ModuleManager::Release(); }

    Routine connect(std::string address) {
        // An empty outcome means that the attempt is still running; connects() waits for it to
        // change.
        outcome = "";
        try {
            co_await LoginModule::Instance->Connect(LoginModule::Instance->gameClient, false, address);
            outcome = "connected";
        } catch (const Exception& e) {
            outcome = e.what();
        }
    }
    // Without real time: the clock runs on as fast as the machine can.
    std::string connects(const std::string& address) {
        scene->start(connect(address));
        engine.until([this] { return !outcome.empty(); }, 60);
        return outcome;
    }
    std::size_t attempts() const {
        std::size_t count = 0;
        for (const std::string& line : log.lines()) count += line.starts_with("connecting to Server: ");
        return count;
    }

    const LogCapture log;
    TestEngine engine;
    Component* scene = SceneObject::create("LoginScene")->add<Component>();
    std::string outcome;
};

TEST_F(LoginModuleTest, TriesThreeTimesAndTellsWhyThereIsNoConnection) {
    TestServer closed;
    closed.stop();
    EXPECT_EQ(connects(closed.address()), "socketexception." + std::to_string(ECONNREFUSED));
    EXPECT_EQ(attempts(), 3u);
    // The first call ended with a socket error. The second must report its own reason and not that
    // one.
    EXPECT_EQ(connects("no address"), "connect.failed") << "whatever went wrong before";
}

TEST_F(LoginModuleTest, WaitsTenSecondsForAServerThatDoesNotAnswer) {
    TestServer busy; // the system takes a few connections for it, and then nothing
    std::vector<std::unique_ptr<TcpClient>> queue;
    // Eight connections that nobody accepts fill the system's waiting line, so the next one gets
    // no answer at all.
    for (int i = 0; i < 8; ++i) queue.push_back(std::make_unique<TcpClient>(TestServer::host, busy.port()));
    const double start = FrameLoop::realTime();
    EXPECT_EQ(connects(busy.address()), "connect.timeout");
    // The ten seconds cover all three attempts together.
    EXPECT_NEAR(FrameLoop::realTime() - start, 10, 0.2);
    EXPECT_EQ(attempts(), 3u);
}

TEST_F(LoginModuleTest, LeavesAConnectionThatIsUpAsItIs) {
    LoopbackServer server;
    scene->start(connect(server.address()));
    ASSERT_TRUE(engine.soon([this] { return outcome == "connected"; })) << outcome;
    EXPECT_EQ(connects(server.address()), "connected");
    // Still one after two calls: the second found the line up and logged no attempt.
    EXPECT_EQ(attempts(), 1u);
}

} // namespace
} // namespace game
