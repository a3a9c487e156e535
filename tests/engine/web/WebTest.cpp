/*
 * Sends web requests to a TestWebServer and checks the replies, the error texts and the files that
 * come of them. The path of a request selects the answer, be it a page, a redirect, a broken
 * transfer or silence. Most requests are tasks that a routine of the owner component awaits while
 * the engine runs frames; Web::sendNow does without the frame loop. A failure is told in the error
 * of the reply, next to whatever status and body did arrive.
 */
#include "engine/web/Web.h"

#include <gtest/gtest.h>

#include "engine/loop/Background.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"
#include "tests/support/web/TestWebServer.h"

namespace game {
namespace {

using Request = TestWebServer::Request;
using Reply = TestWebServer::Reply;

class WebTest : public testing::Test {
protected:
    // Works from the request alone and touches no member of the fixture. An unknown path gets the
    // 404 at the end, whose header has blanks around its value to show that they are cut off.
    Reply answer(const Request& request) {
        if (request.path == "/echo") return {request.method + " " + request.body};
        if (request.path == "/long") return {std::string(1'000'000, 'x')};
        // Announces the whole body but breaks off halfway, as the fraction of 0.5 in
        // DownloadsIntoAFile shows.
        if (request.path == "/cut") return {.body = std::string(1'000'000, 'x'), .isCut = true};
        if (request.path == "/moved")
            return {.body = "go there", .status = 302, .headers = "Location: /echo\r\nOld: 1\r\n"};
        // Leads from the encrypted server to plain http, which the client refuses to follow.
        if (request.path == "/unsafe") return {.status = 302, .headers = "Location: http://127.0.0.1:1/\r\n"};
        if (request.path == "/blank") return {.body = "odd", .headers = " begins: with a blank\r\n"};
        if (request.path == "/never") return {.isMissing = true};
        return {.body = "no such page", .status = 404, .headers = "Reason:  none \r\n"};
    }

    // Awaits a request in the frame loop.
    WebReply finish(Task<WebReply> task) {
        std::optional<WebReply> reply;
        // The routine writes into the local reply, which therefore has to stay until the routine
        // is through. If no answer comes in time, the check below fails and the caller gets an
        // empty reply.
        owner->start(keep(std::move(task), reply));
        EXPECT_TRUE(engine.soon([&] { return reply.has_value(); }));
        return reply.value_or(WebReply());
    }
    // The task is taken by value, so it lives in the coroutine as long as that waits for it. The
    // reply is only referred to and has to outlive the routine.
    static Routine keep(Task<WebReply> task, std::optional<WebReply>& reply) { reply = co_await task; }

    // The order of these members matters: the owner is created in a running engine, the address is
    // asked from a server that is there, and the engine goes last.
    TestEngine engine;
    Component* owner = SceneObject::create("owner")->add<Component>();
    TestWebServer server{[this](const Request& request) { return answer(request); }};
    const std::string address = server.address();
};

TEST_F(WebTest, ParallelRequestsGetTheirAnswers) {
    const WebReply page = finish(Web::get(address + "/echo"));
    EXPECT_EQ(page.status, 200);
    EXPECT_EQ(page.error, "");
    EXPECT_EQ(page.body, "GET ");

    const WebReply missing = finish(Web::get(address + "/nothing"));
    EXPECT_EQ(missing.status, 404);
    // An HTTP error fills the error text, yet the page that came with it is kept.
    EXPECT_EQ(missing.error, "HTTP 404");
    EXPECT_EQ(missing.body, "no such page");
    EXPECT_EQ(missing.headers.at("reason"), "none");

    const WebReply moved = finish(Web::get(address + "/moved"));
    EXPECT_EQ(moved.body, "GET ");
    // Only the headers of the last answer count, those of the redirect are dropped.
    EXPECT_FALSE(moved.headers.contains("old"));

    EXPECT_EQ(Web::sendNow({.url = address + "/echo", .method = "PUT", .body = "now"}).body, "PUT now");
}

TEST_F(WebTest, AnOddHeaderOverwritesNothingOfTheLastReply) {
    // In old HTTP a line that begins with a blank continues the header before it, and here there
    // may be none of this reply. The two requests alternate so that every /echo but the first
    // comes after such a line.
    for (int i = 0; i < 5; ++i) {
        EXPECT_EQ(Web::sendNow({.url = address + "/echo"}).body, "GET ");
        Web::sendNow({.url = address + "/blank"});
    }
}

TEST_F(WebTest, PostsForms) {
    WebForm form;
    form.add("name", "a&b=ö 1").add("empty", "");
    const WebReply reply = finish(Web::post(address + "/echo", form));
    // Without a file the form is one encoded line: a blank becomes %20 and not a plus, ö becomes
    // its two bytes in UTF-8, and an empty value keeps its equals sign.
    EXPECT_EQ(reply.body, "POST name=a%26b%3D%C3%B6%201&empty=");

    // A file turns the same form into a multipart one. The length of 6 is needed because the
    // content begins with a zero byte, where a plain literal would end. The content also has a
    // line that starts with two dashes, as a boundary does.
    form.addFile("file", "a\"\r\nb.png", "image/png", std::string("\0\r\n--x", 6));
    finish(Web::post(address + "/echo", form));
    const Request request = server.requests().back();
    const std::string type = request.headers.at("content-type");
    // The client picks the boundary, so the test has to read it from the header; 9 is the length
    // of "boundary=".
    const std::string boundary = type.substr(type.find("boundary=") + 9);
    EXPECT_EQ(type, "multipart/form-data; boundary=" + boundary);
    const std::string begin = "--" + boundary + "\r\nContent-Disposition: form-data; name=";
    // Values go out as they are here, while the quote and the line break in the file name are
    // encoded, since they would end the name or its header.
    EXPECT_EQ(request.body, begin + "\"name\"\r\n\r\na&b=ö 1\r\n" + begin + "\"empty\"\r\n\r\n\r\n" + begin +
                                "\"file\"; filename=\"a%22%0D%0Ab.png\"\r\nContent-Type: image/png\r\n\r\n" +
                                std::string("\0\r\n--x", 6) + "\r\n--" + boundary + "--\r\n");
}

TEST_F(WebTest, TellsWhatWentWrong) {
    WebRequest slow{.url = address + "/never", .timeout = 50};
    // One byte less than the 1'000'000 of /long, so the limit is just exceeded.
    WebRequest longOne{.url = address + "/long", .maxReply = 999'999};
    // Sent as it is, the second line would become a header of its own.
    WebRequest twoLines{.url = address + "/echo", .headers = {{"Name", "value\r\nAnother: 1"}}};
    const std::pair<WebRequest, const char*> cases[] = {
        {slow, "Timeout was reached"},
        {longOne, "The answer is too long"},
        {twoLines, "A header is one line"},
        {{.url = address + "/cut"}, "Transferred a partial file"},
        {{.url = address + "/unsafe"}, "Unsupported protocol"},
        {{.url = "https://127.0.0.1:1/"}, "Couldn't connect to server"},
        {{.url = "gopher://127.0.0.1/"}, "Unsupported protocol"},
    };
    // Listens from the debug level on, to show at the end that failed requests leave no line in
    // the log.
    const LogCapture log(Logger::levelDebug);
    for (const auto& [request, error] : cases)
        EXPECT_EQ(finish(Web::send(request)).error, error) << request.url;

    // Comes last, because the cases above need the server's certificate to be accepted. The status
    // stays 0, as no HTTP answer was read.
    Web::trustedCertificates.clear();
    const WebReply strange = finish(Web::get(address + "/echo"));
    EXPECT_EQ(strange.status, 0);
    EXPECT_EQ(strange.error, "SSL peer certificate or SSH remote key was not OK");
    EXPECT_TRUE(log.lines().empty());
}

TEST_F(WebTest, DownloadsIntoAFile) {
    const TempFolder& folder = engine.device.folder;
    const std::filesystem::path file = folder.path / "file";
    float fraction = 0;
    const auto download = [&](const std::string& url, const std::filesystem::path& to, std::size_t maxSize) {
        const WebDownload download(url, to, maxSize);
        EXPECT_TRUE(engine.soon([&] { return download.isDone(); }));
        // Read here because the download ends with this function.
        fraction = download.fraction();
        return download.reply().error;
    };
    folder.write("file", "something older");
    // A limit equal to the size is enough, and the older content of the file is replaced.
    EXPECT_EQ(download(address + "/long", file, 1'000'000), "");
    EXPECT_EQ(folder.read("file"), std::string(1'000'000, 'x'));
    EXPECT_EQ(fraction, 1);
    EXPECT_EQ(download("file://" + file.string(), folder.path / "copy", 1'000'000), "");
    EXPECT_EQ(folder.read("copy").size(), 1'000'000u);

    EXPECT_EQ(download(address + "/cut", file, 1'000'000), "Transferred a partial file");
    // 500'000 of the announced 1'000'000 bytes came.
    EXPECT_EQ(fraction, 0.5f);
    EXPECT_EQ(download(address + "/nothing", file, 1'000'000), "HTTP 404");
    EXPECT_EQ(folder.read("file"), ""); // no error page
    // The folder "no" does not exist. Only the presence of an error is checked, not its words.
    EXPECT_NE(download(address + "/long", folder.path / "no/file", 1'000'000), "");
    EXPECT_EQ(download(address + "/long", file, 999'999), "The answer is too long");
    // A part may have been written before the limit was hit, but never more than the limit.
    EXPECT_LE(folder.read("file").size(), 999'999u);
}

std::string readFile() {
    return "a file";
}
// The text is referred to and has to outlive the routine, which fills it once the background has
// run readFile.
Routine readInto(std::string& text) {
    text = co_await inBackground(&readFile);
}

TEST_F(WebTest, ParallelSilentServersKeepNothingElseWaiting) {
    std::optional<WebReply> replies[40];
    // If each waiting request held a background thread, readFile would hardly get its turn, nor
    // would the request after it.
    for (auto& reply : replies) owner->start(keep(Web::get(address + "/never"), reply));
    std::string text;
    owner->start(readInto(text));
    EXPECT_TRUE(engine.soon([&] { return text == "a file"; }));
    EXPECT_EQ(finish(Web::get(address + "/echo")).body, "GET ");
}

TEST_F(WebTest, EndsWithItsTask) {
    std::optional<WebReply> reply;
    Running request = owner->start(keep(Web::get(address + "/never"), reply));
    // Stopping has to hit a request that is under way, so the test waits until the server has seen
    // it.
    EXPECT_TRUE(engine.soon([&] { return !server.requests().empty(); }));
    request.stop();
    // A whole request more gives the stopped one time to write its reply, which it must not do.
    EXPECT_EQ(finish(Web::get(address + "/echo")).body, "GET ");
    EXPECT_FALSE(reply);
}

} // namespace
} // namespace game
