/*
 * Runs WebClient against a test server whose reply depends on the path asked for. The callback may
 * hear only of a complete frame that holds the result type of the request. Other tests choose the
 * protocol for encrypted requests and decode texts by their byte order mark. The client is a
 * module, so it is added before its Instance is used; its longest wait and the protocol are static
 * and are set back after use.
 */
#include "client/net/web/WebClient.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/net/web/WebClientExtension.h"
#include "engine/web/Web.h"
#include "messages/base/ServerError.h"
#include "messages/login/TimeSync.h"
#include "sync/packets/SerializerHelper.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"
#include "tests/support/web/TestWebServer.h"

namespace game {
namespace {

// Announces the length of the encoded message plus missing. With missing at 1000, a frame of 20
// bytes is announced as 1020, so the body ends long before the promised length.
TestWebServer::Reply frameOf(const ISyncObjectNullable& message, int missing = 0) {
    const auto frame = SerializerHelper::encode(SerializerIdx::NetMsg, message);
    const std::string length = std::to_string(static_cast<int>(frame.size()) + missing);
    return {.body = {frame.begin(), frame.end()}, .headers = "ContentLength: " + length + "\r\n"};
}

TEST(WebClient, TakesOnlyAWholeMessageOfTheServer) {
    SerializerHelper::init({});
    TestEngine engine;
    const NetMsg::TimeSync request;
    TestWebServer server([&](const TestWebServer::Request& asked) -> TestWebServer::Reply {
        if (asked.path == "/sync") return frameOf(NetMsg::TimeSync::Result());
        if (asked.path == "/refused") return frameOf(NetMsg::ServerError());
        if (asked.path == "/short") return frameOf(NetMsg::TimeSync::Result(), 1000);
        if (asked.path == "/negative") return {.headers = "ContentLength: -1\r\n"};
        if (asked.path == "/empty") return {.headers = "ContentLength: 0\r\n"};
        // A whole and readable frame, but it holds the request type itself and not its Result.
        if (asked.path == "/request") return frameOf(request);
        if (asked.path == "/silent") return {.isMissing = true};
        return {"text"};
    });
    ModuleManager::ClearError();
    SceneObject::create("scene")->add<Component>()->start(ModuleManager::AddModule<WebClient>());
    WebClient& client = *WebClient::Instance;
    client.serverAddress = server.address();

    int replies = 0;
    const auto ask = [&](const std::string& path) {
        client.RequestWeb(path, request, [&](const NetMsgResult& reply) {
            EXPECT_EQ(typeid(reply), typeid(NetMsg::TimeSync::Result));
            ++replies;
        });
    };
    ask("/sync");
    // No frames run between asking and counting, so the reply has to be handled by the time
    // RequestWeb returns.
    EXPECT_EQ(replies, 1);
    const auto frame = SerializerHelper::encode(SerializerIdx::NetMsg, request);
    EXPECT_EQ(server.requests().at(0).body, std::string(frame.begin(), frame.end()));

    LogCapture log;
    ask("/refused");
    // An error that the server puts into a proper message leaves no line in the log, unlike the
    // broken replies below.
    EXPECT_TRUE(log.lines().empty());
    for (const char* path : {"/short", "/negative", "/empty", "/request", "/text"}) {
        const std::size_t lines = log.lines().size();
        ask(path);
        EXPECT_EQ(log.lines().size(), lines + 1) << path;
    }
    // The wait is cut so that the silent path ends soon, and set back at once because later
    // requests share it.
    WebClient::longestWait = 100;
    ask("/silent");
    WebClient::longestWait = 10'000;
    EXPECT_EQ(log.lines().back(), "Timeout was reached");
    EXPECT_EQ(replies, 1);
}

TEST(WebClient, ChoosesHowAllRequestsAreEncrypted) {
    const TestEngine engine;
    const TestWebServer server([](const TestWebServer::Request&) { return TestWebServer::Reply{}; });
    using enum SecurityProtocolType;
    for (const auto& [type, version] : {std::pair(Tls12, "TLSv1.2"), {Tls13, "TLSv1.3"}}) {
        EXPECT_TRUE(WebClient::SetSSLProtocol(type));
        Web::sendNow({.url = server.address()});
        EXPECT_EQ(server.requests().back().headers["tls"], version);
    }
    // An unknown value is turned down and leaves the last choice, Tls13, in force.
    EXPECT_FALSE(WebClient::SetSSLProtocol(SecurityProtocolType{9}));
    EXPECT_EQ(Web::securityProtocol, Tls13);
    WebClient::SetSSLProtocol(SystemDefault);
}

TEST(WebClientExtension, ReadsTextsByTheirByteOrderMark) {
    using namespace std::string_literals;
    // The same letter as plain UTF-8, as UTF-8 with a mark, and as UTF-16 in both byte orders. The
    // s suffix keeps the zero bytes; from a plain literal the string would end at the first of
    // them.
    for (const std::string& body : {"é"s, "\xEF\xBB\xBF\xC3\xA9"s, "\xFF\xFE\xE9\0"s, "\xFE\xFF\0\xE9"s}) {
        EXPECT_EQ(WebClientExtension::readText({.body = body}), "é");
    }
}

} // namespace
} // namespace game
