/*
 * Sends requests through WebPlatformClient to a test server and checks what reaches the caller, by
 * callbacks as well as by a coroutine. The handlers write the outcome as text into one field,
 * ended, and end() runs the engine until that field is filled and then empties it for the next
 * request. The server answers by path: with an account, with HTTP 503, with a damaged record or
 * not at all. The platform address is static, so the fixture sets it for each test and clears it
 * afterwards.
 */
#include "client/net/web/WebPlatformClient.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "core/json/JsonMembers.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"
#include "tests/support/web/TestWebServer.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

struct Account {
    // Starts at a value the server here does not send, so a record that was not filled in differs
    // from a successful one.
    int32_t resultCode = -1;
    std::string userNid;
    JSON_MEMBERS(resultCode, userNid)
};

class WebPlatformClientTest : public testing::Test {
protected:
    WebPlatformClientTest() {
        scene->start(ModuleManager::AddModule<WebPlatformClient>());
        // The slash is added here because the tests ask for bare names: "Check" arrives at the
        // server as "/Check".
        WebPlatform::Request::platformServerAddr = server.address() + "/";
    }
    ~WebPlatformClientTest() override { WebPlatform::Request::platformServerAddr.clear(); }

    static WebPlatform::Request ask(std::string_view path) {
        return WebPlatform::Request::BuildPlatformServerRequest(path);
    }
    static TestWebServer::Reply answer(const TestWebServer::Request& request) {
        // Compares only the beginning, since PostParam puts the parameters into the path, as in
        // "/closed?coupon_sid=...".
        if (request.path.starts_with("/closed")) return {R"({"resultCode": 0})", 503};
        if (request.path == "/never") return {.isMissing = true};
        // Valid JSON, but with text where Account needs a number, so reading the record fails and
        // not the transfer.
        if (request.path == "/damaged") return {R"({"resultCode": "secret"})"};
        const std::string mark = request.path == "/marked" ? "\xEF\xBB\xBF" : "";
        return {mark + R"({"resultCode": 0, "userNid": "12"})"};
    }

    // Keeps how a request ended.
    WebPlatformClient::ApiSuccess<Account> success() {
        // A null reply means that an answer came but no record could be read from it; that is kept
        // apart from a failed request.
        return [this](const Account* reply) { ended = reply ? "account " + reply->userNid : "no record"; };
    }
    WebPlatformClient::NetworkFail fail() {
        return [this](const std::string& error) { ended = "failed: " + error; };
    }
    std::string end() {
        engine.soon([this] { return !ended.empty(); });
        // The exchange leaves ended empty. Otherwise the next call would return at once with the
        // outcome of the request before.
        return std::exchange(ended, "");
    }
    // The path is taken by value, so the coroutine owns its text however late its body runs.
    // Handing the reply to success() gives the same wording as the callback form, so both can be
    // compared with the same strings.
    Routine await(std::string path) {
        try {
            const auto reply = co_await WebPlatformClient::PostFormAsync<Account>(ask(path));
            success()(reply.get());
        } catch (const Exception& e) {
            ended = std::string("threw ") + e.what();
        }
    }

    TestEngine engine;
    TestWebServer server{&answer};
    Component* scene = SceneObject::create("scene")->add<Component>();
    std::string ended;
};

TEST_F(WebPlatformClientTest, SendsParametersInOrderAndReadsTheRecord) {
    auto request = ask("Check");
    // The second "name" replaces the value of the first but keeps its place, so the server sees
    // name before id.
    request.insertParam("name", "a b&c").insertParam("id", 1).insertParam("name", "é=");
    WebPlatformClient& client = *WebPlatformClient::Instance;
    client.PostForm<Account>(request, success(), fail());
    EXPECT_EQ(end(), "account 12");
    client.PostParam<Account>(request, success(), fail());
    EXPECT_EQ(end(), "account 12");
    client.PostParam<Account>(ask("Check"), success(), fail());
    EXPECT_EQ(end(), "account 12");
    scene->start(await("Check"));
    EXPECT_EQ(end(), "account 12");

    const auto requests = server.requests();
    ASSERT_EQ(requests.size(), 4u);
    EXPECT_EQ(requests[0].method, "POST");
    EXPECT_EQ(requests[0].path, "/Check");
    EXPECT_EQ(requests[0].headers.at("content-type"), "application/x-www-form-urlencoded");
    // "é=" is escaped to %C3%A9%3D, and the form then escapes each percent sign as %25, which
    // gives %25C3%25A9%253D. In the query of PostParam, below, the value is escaped once.
    EXPECT_EQ(requests[0].body, "name=%25C3%25A9%253D&id=1") << "values are escaped twice";
    EXPECT_EQ(requests[1].path, "/Check?name=%C3%A9%3D&id=1");
    EXPECT_EQ(requests[1].body, "");
    // Without parameters no question mark is left hanging on the path.
    EXPECT_EQ(requests[2].path, "/Check");
}

// Many web servers begin their texts with it.
TEST_F(WebPlatformClientTest, ReadsTheRecordBehindAByteOrderMark) {
    WebPlatformClient::Instance->PostForm<Account>(ask("marked"), success(), fail());
    EXPECT_EQ(end(), "account 12");
    scene->start(await("marked"));
    EXPECT_EQ(end(), "account 12");
}

TEST_F(WebPlatformClientTest, TellsOfFailuresWithoutSecrets) {
    LogCapture log;
    WebPlatformClient& client = *WebPlatformClient::Instance;
    auto request = ask("closed");
    // PostParam carries this value in the address, so the report has to name the address without
    // its query.
    request.insertParam("coupon_sid", "secret");
    client.PostParam<Account>(request, success(), fail());
    EXPECT_EQ(end(), "failed: HTTP 503");
    scene->start(await("closed"));
    EXPECT_EQ(end(), "threw HTTP 503");
    client.PostForm<Account>(ask("damaged"), success(), fail());
    EXPECT_EQ(end(), "no record");

    const std::string report =
        "[DONTSEND]WebPlatform networkError = " + server.address() + "/closed: HTTP 503";
    // One line for each of the three failures. The first two are alike whether a callback or a
    // coroutine waited, and the third must not quote the text that could not be read as a number.
    EXPECT_THAT(log.lines(), ElementsAre(report, report, Not(HasSubstr("secret"))));
}

TEST_F(WebPlatformClientTest, WaitsNotForEver) {
    // The limit is static, so the old value is kept and put back for the tests that follow.
    const int32_t before = std::exchange(WebPlatformClient::longestWait, 100);
    WebPlatformClient::Instance->PostForm<Account>(ask("never"), success(), fail());
    EXPECT_THAT(end(), HasSubstr("failed: "));
    WebPlatformClient::longestWait = before;
}

TEST_F(WebPlatformClientTest, HandsOverWhatAHandlerThrows) {
    WebPlatformClient& client = *WebPlatformClient::Instance;
    const auto refuse = [](const Account*) { throw Exception("refused"); };
    // The request itself succeeds and the exception comes from the success handler. It goes to the
    // fourth argument; had it gone to fail(), the text would begin with "failed: ".
    client.PostForm<Account>(ask("Check"), refuse, fail(),
                             [this](const std::exception& e) { ended = e.what(); });
    EXPECT_EQ(end(), "refused");
}

TEST_F(WebPlatformClientTest, CallsNobodyOnceItIsReleased) {
    const Running post = WebPlatformClient::Instance->PostForm<Account>(ask("never"), success(), fail());
    // Lets the request get under way first, so that the release meets one that is still waiting.
    engine.frames(2);
    EXPECT_TRUE(post);
    ModuleManager::ReleaseModule<WebPlatformClient>();
    engine.frames(2);
    EXPECT_FALSE(post);
    // Reads the field directly, because end() would wait for an outcome that must not come.
    EXPECT_EQ(ended, "");
}

} // namespace
} // namespace game
