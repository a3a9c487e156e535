/*
 * Runs web pages inside the game against a small server on a thread of its own. The page fetches a
 * telling path when one of its parts is used, so the tests read from the server's requests what
 * happened in the page, and from log which callbacks the web window made. Both change while frames
 * run, so the tests wait for a state rather than check it once.
 */
#include <signal.h>

#include <fstream>

#include "client/ui/web/VexaWebWindow.h"
#include "engine/device/ScreenKeyboard.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/TestClient.h"
#include "tests/support/web/TestServer.h"

namespace game {
namespace {

// Each of its parts asks the server for something when it has been used.
constexpr const char* page = R"html(<body style="background:#cde">
<style>.part { position:absolute; left:20px; width:200px }</style>
<button class="part" style="top:20px; height:40px" onclick="document.querySelector('input').focus()">Press</button>
<input class="part" style="top:80px; height:30px" onfocus="fetch('/writes')"
  onkeydown="if (event.key == 'Enter') location.href = 'game://' + encodeURI(this.value)">
<select class="part" style="top:140px" onfocus="fetch('/chooses')" onchange="fetch('/' + this.value)">
  <option>first<option>second</select>
<div class="part" style="top:2000px">The end</div>
<script>onscroll = () => fetch('/moves')</script>
<a class="part" style="top:200px" href="file:///etc/hostname">A file</a>
<a class="part" style="top:240px" href="https://page.test/" target="_blank">Another page</a>)html";

// Its pages are not encrypted: the program that shows them trusts only whom the system does.
class PageServer {
public:
    // The flag goes first, so that the loop ends as soon as a waiting accept returns. The join
    // comes before the members go, since the thread uses them until then.
    ~PageServer() {
        stopped_ = true;
        server_.stop();
        thread_.join();
    }
    std::string address() const { return "http://" + server_.address() + "/"; }
    std::vector<std::string> requests() const { // their heads
        const std::lock_guard lock(lock_);
        return requests_;
    }

private:
    void serve() {
        while (!stopped_) {
            try {
                server_.accept();
                answer();
            } catch (const std::exception&) {
            } // nobody has come for a while, or has left
        }
    }
    void answer() {
        const std::string request = server_.readTo("\r\n\r\n");
        {
            // The request is recorded before it is answered, so once a page has loaded, its
            // request is in the list. The lock is not held while writing.
            const std::lock_guard lock(lock_);
            requests_.push_back(request);
        }
        // Only the path decides: "GET /missing" gets 404, all else 200, and the same page follows
        // in both cases.
        const std::string status = request.starts_with("GET /missing") ? "404" : "200";
        // No length is sent, so the end of the connection marks the end of the page. Max-Age makes
        // the cookie outlast the window that received it.
        server_.write("HTTP/1.1 " + status + " -\r\nContent-Type: text/html\r\nConnection: close\r\n" +
                      "Set-Cookie: player=7; Max-Age=1000\r\n\r\n" + page);
        server_.disconnect();
    }

    TestServer server_;
    std::atomic<bool> stopped_ = false;
    mutable std::mutex lock_;
    std::vector<std::string> requests_;
    // Stands last because the thread starts at once and uses the members above.
    std::thread thread_{[this] { serve(); }};
};

class WebPagesTest : public testing::Test {
protected:
    void SetUp() override {
        if (!window) GTEST_SKIP() << "no display";
    }
    void show(const std::string& path = "") {
        VexaWebWindow::ShowWeb(server.address() + path,
                               {.callbackPageLoaded = [this](const std::string&) { log += "loaded "; },
                                .callbackMessage = [this](const std::string& text) { log += text + " "; },
                                .callbackError = [this](int32_t status) { log += toText(status) + " "; }});
    }
    // A program that shows pages takes a while to start, most of all on a busy machine.
    bool comes(const TestEngine::Condition& condition) {
        // Ten tries at most: success in the tenth leaves 1 and gives true, a tenth failure leaves
        // 0 and gives false.
        int tries = 10;
        while (!client.soon(condition) && --tries > 0) {
        }
        return tries > 0;
    }
    bool hears(const std::string& text) {
        return comes([&] { return log == text; });
    }
    // Looks at the latest request only and needs at least one, so a page must have loaded before.
    bool asks(const std::string& line) {
        return comes([&] { return server.requests().back().starts_with(line); });
    }
    static void press(Key key) {
        Input::press(key);
        Input::release(key);
        TestEngine::frames(3);
    }
    // Whether the page is white there, in pixels from the upper left corner, as all places here.
    bool isWhite(int32_t x, int32_t y) {
        // Rows count from the bottom, hence the turned y. Red alone is enough here: white has 1,
        // the page's background #cde has 0.8. Without a picture nothing is white.
        const Texture& shown = *VexaWebWindow::webviewInstance->object()->getInTree<RawImage>()->texture;
        return !shown.picture().empty() && shown.picture().pixel(x, shown.height() - y).r == 1;
    }
    void click(float x, float y) {
        Input::movePointer({x, static_cast<float>(Screen::height()) - y});
        press(Key::pointer);
    }

    TestClient client;
    TestWindow window{client};
    PageServer server;
    std::string log;
};

TEST_F(WebPagesTest, AreUsedWithinTheGame) {
    show();
    ASSERT_TRUE(hears("loaded ")) << log;
    click(100, 150);
    ASSERT_TRUE(asks("GET /chooses"));
    // The first place lies just below the closed list, the second beside all parts. It must keep
    // the background, so a page that is white all over does not pass.
    EXPECT_TRUE(comes([&] { return isWhite(150, 171) && !isWhite(600, 171); })) << "the list unfolds";
    window.look("web-page");
    click(100, 165);
    EXPECT_TRUE(asks("GET /second"));
    click(100, 40);
    ASSERT_TRUE(asks("GET /writes"));
    Input::type("a한");
    client.frames(2);
    press(Key::backspace);
    Input::type("bx");
    client.frames(2);
    ScreenKeyboard::takeBack();
    client.frames(2);
    press(Key::enter);
    EXPECT_TRUE(hears("loaded ab ")) << log;
    EXPECT_FALSE(VexaWebWindow::webviewInstance);
}

TEST_F(WebPagesTest, FollowFingers) {
    const auto move = [](Vector2 from, Vector2 to) {
        Input::touch(1, from);
        TestEngine::frames(2);
        Input::touch(1, to);
        TestEngine::frames(2);
        Input::lift(1);
        TestEngine::frames(2);
    };
    show();
    ASSERT_TRUE(hears("loaded ")) << log;
    const Vector2 button(100, static_cast<float>(Screen::height()) - 40);
    move(button, button);
    EXPECT_TRUE(asks("GET /writes"));
    // Screen y grows upwards, so the finger rises by 300 and pulls the page along. The part at
    // 2000px makes it long enough to scroll.
    move({400, 200}, {400, 500});
    EXPECT_TRUE(asks("GET /moves"));
}

TEST_F(WebPagesTest, TellWhyTheyFail) {
    show("missing");
    EXPECT_TRUE(hears("404 ")) << log;
}

TEST_F(WebPagesTest, LeadOnlyToOtherPages) {
    show();
    ASSERT_TRUE(hears("loaded ")) << log;
    click(40, 210);
    click(40, 250);
    // The file link was clicked first. When the second link has arrived alone and log holds one
    // load, the first led nowhere, neither outside nor inside.
    EXPECT_TRUE(comes([&] { return !client.device.browser.opened.empty(); }));
    EXPECT_EQ(client.device.browser.opened, std::vector<std::string>{"https://page.test/"});
    EXPECT_EQ(log, "loaded ");
}

TEST_F(WebPagesTest, KeepCookiesUntilTheyAreCleared) {
    const auto isKnownAt = [&](const std::string& path) {
        log.clear();
        show(path);
        EXPECT_TRUE(hears("loaded ")) << log;
        VexaWebWindow::Close();
        client.frames(1);
        finishBackground(std::chrono::seconds(5));
        return server.requests().back().find("player=7") != std::string::npos;
    };
    // Each answer sets the cookie anew, so "third" arrives without it but leaves one for the next
    // clearing, which happens while a window is open.
    EXPECT_FALSE(isKnownAt("first"));
    EXPECT_TRUE(isKnownAt("second"));
    VexaWebWindow::ClearCache();
    EXPECT_FALSE(isKnownAt("third"));
    show();
    VexaWebWindow::ClearCache();
    VexaWebWindow::Close();
    client.frames(1);
    finishBackground(std::chrono::seconds(5));
    EXPECT_FALSE(isKnownAt("fourth"));
}

// The program that shows them.
pid_t findProgram() {
    // The stat file begins with id, name in brackets, state and parent. The parent tells this
    // test's own child from one of another run. Entries without such a file leave the strings
    // empty and match nothing.
    for (const auto& each : std::filesystem::directory_iterator("/proc")) {
        std::ifstream file(each.path() / "stat");
        std::string id, name, state, parent;
        file >> id >> name >> state >> parent;
        if (name == "(WebPage)" && parent == toText(getpid())) return std::stoi(id);
    }
    return 0;
}

TEST_F(WebPagesTest, OpenInTheBrowserWhenTheirProgramDies) {
    show();
    ASSERT_TRUE(hears("loaded ")) << log;
    const pid_t program = findProgram();
    // Must end the test at 0, because kill with 0 would signal the test's own process group.
    ASSERT_GT(program, 0);
    kill(program, SIGKILL);
    EXPECT_TRUE(hears("loaded 0 ")) << log;
    EXPECT_EQ(client.device.browser.opened, std::vector<std::string>{server.address()});
    EXPECT_FALSE(VexaWebWindow::webviewInstance);
}

} // namespace
} // namespace game
