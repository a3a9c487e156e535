/*
 * Checks the module that posts lines of the log to a web server as reports. It hears the logger,
 * from other threads too, holds back what is marked, repeated or not of the wanted level, and
 * sends the rest as a form with what is known of the client. Errors told by the game server and
 * packets that the client refuses are reported as well. The answer to a post is logged in its
 * turn, which the tests have to reckon with when they count reports.
 */
#include "client/app/log/LogWriter.h"

#include <gmock/gmock.h>

#include <atomic>
#include <thread>

#include "client/app/modules/ModuleManager.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/login/LoginModule.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "messages/base/ServerError.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/Ping.h"
#include "server/LoopbackServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"
#include "tests/support/web/TestWebServer.h"

namespace game {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

class LogWriterTest : public testing::Test {
protected:
    LogWriterTest() {
        scene->start(ModuleManager::AddModule<LoginModule>());
        scene->start(ModuleManager::AddModule<LogWriter>());
        LogWriter::Instance->SetReportUrl(server.address() + "/crash");
    }

    // The titles of the reports that were posted since the last call, once so many have come.
    std::vector<std::string> titles(std::size_t count) {
        engine.soon([&] { return server.requests().size() >= seen + count; });
        // With a count of 0 the wait above ends at once, so these frames are what gives an
        // unwanted report time to come.
        engine.frames(3);
        std::vector<std::string> titles;
        for (const auto& each : server.requests()) titles.push_back(field(each.body, "report"));
        titles.erase(titles.begin(), titles.begin() + static_cast<std::ptrdiff_t>(seen));
        if (count > 0 && titles.size() > count) titles.resize(count); // the next may have come already
        // Grows only by what is returned, so a report that was cut off above comes first in the
        // next call.
        seen += titles.size();
        return titles;
    }
    // The value stays percent-encoded, which is why the tests expect %20 for a space. A missing
    // field gives "none", an empty one an empty text.
    static std::string field(const std::string& body, const std::string& name) {
        for (const std::string_view each : split(body, '&')) {
            if (each.starts_with(name + "=")) return std::string(each.substr(name.size() + 1));
        }
        return "none";
    }

    // Members are destroyed from the last to the first: the engine goes before the server that is
    // posted to, and the server before the counter that its handler uses.
    const LogCapture log;
    std::atomic<int32_t> answers = 0; // no two are alike, as with times
    TestWebServer server{
        [this](const TestWebServer::Request&) { return TestWebServer::Reply{toText(++answers)}; }};
    TestEngine engine;
    Component* scene = SceneObject::create("scene")->add<Component>();
    std::size_t seen = 0;
};

TEST_F(LogWriterTest, PostsEachErrorOnceWithWhatIsKnownOfTheClient) {
    Logger::Error("broken");
    Logger::Error("broken");
    Logger::Error("[DONTSEND]known");
    Logger::Error("The disk is full: Disk full");
    Logger::Warning("careful");
    std::thread([] { Logger::Error("elsewhere"); }).join();
    // Six lines make two reports: the repeat, the marked line, the full disk and the warning are
    // held back. The two may arrive in either order.
    EXPECT_THAT(titles(2), testing::UnorderedElementsAre("broken", "elsewhere"));

    const std::string body = server.requests()[0].body;
    EXPECT_THAT(body, StartsWith("accounttype=-1&accountid=&ostype=30000&osversion="));
    EXPECT_EQ(field(body, "teamid"), "%3Cnullteam%3E");
    EXPECT_EQ(field(body, "gameserveridx"), "-1");
    EXPECT_NE(field(body, "stack"), "");
    EXPECT_TRUE(engine.soon([&] { return log.lines().back().starts_with("Error reported "); }));

    LogWriter::Instance->SetReportUrl("");
    Logger::Error("nobody hears it");
    EXPECT_THAT(titles(0), IsEmpty());
}

TEST_F(LogWriterTest, PostsOtherLinesOfPlayersWhomTheOperatorsName) {
    LogWriter::Instance->SetLogReportLevel(LogMessageType::Warning);
    Logger::Info("walks");
    Logger::Warning("stumbles");
    EXPECT_THAT(titles(2), testing::UnorderedElementsAre("walks", "stumbles"));
    // The line that tells of an answer is posted too at this level, but the answer to such a line
    // is not, or the posts would never end. So walks and stumbles get 1 and 2, the lines about
    // them get 3 and 4, and rests gets 5.
    EXPECT_THAT(titles(2), testing::UnorderedElementsAre("Error%20reported%201", "Error%20reported%202"));
    Logger::Info("rests");
    EXPECT_THAT(titles(2), ElementsAre("rests", "Error%20reported%205")) << "3 and 4 told how 1 and 2 went";
    LogWriter::Instance->SetLogReportLevel(LogMessageType::Exception);
    Logger::Info("walks on");
    Logger::Exception(Exception("falls"));
    EXPECT_THAT(titles(1), ElementsAre(HasSubstr("falls")));
}

TEST_F(LogWriterTest, HearsOfServerErrorsAndRefusedPackets) {
    LoopbackServer gameServer;
    GameClient& client = *GameClient::Instance;
    client.Connect(false, gameServer.address());
    // Both ends have to know of the connection, as the server is the first to send here.
    ASSERT_TRUE(engine.soon([&] { return client.IsConnected(false) && gameServer.connections() == 1; }));
    NetMsg::ServerError error;
    error.packet = "Ping";
    error.msg = "no idea";
    error.dump = "0AFF";
    gameServer.send(error);
    EXPECT_THAT(titles(1), ElementsAre("%5BServerError%5DPing%20no%20idea"));
    EXPECT_EQ(field(server.requests().back().body, "packetdump"), "0AFF");

    NetMsg::AuthToGameServer::Result signedIn;
    // With its low byte first, this key would read 78563412 in a dump, the text that must not turn
    // up below.
    signedIn.authKey = 0x12345678;
    auto damaged = gameServer.packet(signedIn);
    // A single flipped bit breaks the checksum, so the client refuses the packet.
    damaged.back() ^= 1;
    gameServer.sendBytes(damaged);
    EXPECT_THAT(titles(1), ElementsAre(AllOf(StartsWith("%5BPacketShieldError%5D%20rule%3DChecksum"),
                                             HasSubstr("sessionIdx%3D0%2C"))));
    // The logged lines and the posted report are searched together, because the key may be in
    // neither. Finding DUMP shows that there was a dump to hide it from.
    auto told = log.lines();
    told.push_back(server.requests().back().body);
    EXPECT_THAT(told, Contains(HasSubstr("DUMP")).Times(2));
    EXPECT_THAT(told, Not(Contains(HasSubstr("78563412")))) << "the key that opens the account";
}

} // namespace
} // namespace game
