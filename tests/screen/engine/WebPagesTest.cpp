/*
 * Loads a page from a small HTTP server into a WebView and draws it within the game's window. The
 * server answers on a thread of its own while the test keeps showing frames, and the view's
 * callbacks write what happened into one string. The test waits until that string is as expected,
 * then takes a picture of the page.
 */
#include <thread>

#include "engine/device/WebView.h"
#include "engine/screen/pages/PageSurface.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/web/TestServer.h"

namespace game {
namespace {

// A web server without encryption: the page program trusts what the system does.
class PlainServer {
public:
    explicit PlainServer(std::string page) : page_(std::move(page)) {}
    ~PlainServer() {
        // Stopping makes the pending accept throw, which ends the loop in serve(). Only then can
        // the thread be joined, and it must be, as destroying a running std::thread ends the
        // program.
        server_.stop();
        thread_.join();
    }
    std::string address() const { return "http://" + server_.address(); }

private:
    void serve() {
        try {
            // One request for each connection, and one connection after the other. The answer says
            // "Connection: close" to match.
            for (;;) {
                server_.accept();
                const std::string head = server_.readTo("\r\n\r\n");
                // The space behind the path makes it match exactly. Such a request gets the status
                // 404 with the same body.
                const bool isMissing = head.starts_with("GET /missing ");
                server_.write(
                    std::string("HTTP/1.1 ") + (isMissing ? "404" : "200") +
                    " -\r\nContent-Type: text/html; charset=utf-8\r\nConnection: close\r\nContent-Length: " +
                    std::to_string(page_.size()) + "\r\n\r\n" + page_);
                server_.disconnect();
            }
        } catch (const std::exception&) {
        } // it was stopped
    }

    const std::string page_;
    TestServer server_;
    // Declared last, since it starts at once and uses the page and the server, which must be
    // complete by then.
    std::thread thread_{[this] { serve(); }};
};

constexpr const char* page = R"html(<body style="margin:0;background:#cde">
<button style="position:absolute;left:20px;top:20px;width:200px;height:60px"
  onclick="document.querySelector('input').focus();this.innerText='Write'">Press</button>
<input style="position:absolute;left:20px;top:100px;width:200px;height:40px" id="name"
  onkeydown="if (event.key == 'Enter') location.href='game://' + encodeURIComponent(this.value)">
<select style="position:absolute;left:20px;top:160px"><option>One<option>Two</select>)html";

TEST(WebPages, AreUsedWithinTheWindow) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    PlainServer server(page);
    SceneObject* const place = SceneObject::create("page", engine.canvas());
    place->add<Image>();
    Rect::of(*place).place("left 100 right 100 top 100 bottom 100");
    auto* const view = place->add<WebView>();
    std::string told;
    // All callbacks add to the same string, so an additional, missing or misplaced event makes the
    // comparison fail.
    view->pageFinished.add([&](int32_t status, const std::string&) { told += toText(status) + " "; });
    view->pageFailed.add(
        [&](int32_t status, const std::string&) { told += "failed " + toText(status) + " "; });
    view->messageReceived.add([&](const std::string& message) { told += message + " "; });
    view->load(server.address() + "/");
    const auto until = [&](const std::string& text) {
        // Waits 10 seconds or somewhat more, and stops early when the text fits. The frames must
        // go on, as the view works along with the window.
        for (int i = 0; i < 2000 && told != text; ++i) {
            window.show(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        // Compares also after the time is up, which shows what came instead, and empties the
        // string for the next wait.
        EXPECT_EQ(std::exchange(told, ""), text);
    };
    until("200 ");
    // At least half a second more, because a page may be reported as finished before its picture
    // has arrived.
    for (int i = 0; i < 100; ++i) {
        window.show(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    window.look("web-page");
}

} // namespace
} // namespace game
