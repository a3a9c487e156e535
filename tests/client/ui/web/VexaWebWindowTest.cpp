/*
 * Opens web pages in the game's window, plays the page's part by calling the WebView's handlers,
 * and reads what the window told its callbacks. TestPages holds the page opened last, what was
 * loaded and the script, while the fixture writes each callback into one log. Some closings are
 * told only in later frames, so the log is read through take, which runs frames first. The last
 * test has no TestPages, and there the address goes to the browser.
 */
#include "client/ui/web/VexaWebWindow.h"

#include "client/net/session/Session.h"
#include "client/ui/buttons/BackButtonHandler.h"
#include "engine/device/Application.h"
#include "state/TeamInfo.h"
#include "tests/support/TestClient.h"
#include "tests/support/login/TestPages.h"

namespace game {
namespace {

class VexaWebWindowTest : public testing::Test {
protected:
    VexaWebWindow::Config config(const std::string& name) {
        // The name is captured by value, since the callbacks outlive this call and the string it
        // was given.
        return {
            .callbackPageLoaded = [=, this](const std::string& url) { log += name + " loaded " + url + " "; },
            .callbackMessage = [=, this](const std::string& text) { log += name + " says " + text + " "; },
            .callbackError = [=, this](int32_t status) { log += name + " " + toText(status) + " "; },
            .callbackClose = [=, this] { log += name + " closed "; }};
    }
    std::string take() {
        client.frames(3);
        // The log is emptied as it is read, so each check sees only what came since the last one.
        return std::exchange(log, "");
    }
    static bool isOpen() { return VexaWebWindow::webviewInstance; }

    TestClient client;
    TestPages pages;
    std::string log;
};

TEST_F(VexaWebWindowTest, HearsWhatThePageSays) {
    struct Case {
        std::function<void(WebView&)> happens;
        std::string told;
        bool staysOpen;
    };
    // A closed window tells it twice, so a callback for closing must bear a second call.
    const std::string twice = "a closed a closed "; // by its end, and once it is gone
    const Case cases[] = {
        {[](WebView& page) { page.pageFinished(200, "u"); }, "a loaded u ", true},
        {[](WebView& page) { page.pageFinished(404, "u"); }, "a 404 " + twice, false},
        {[](WebView& page) { page.pageFailed(0, "u"); }, "a 0 " + twice, false},
        {[](WebView& page) { page.pageStarted("https://x/"); }, "", true},
        {[](WebView& page) { page.pageStarted("game://token=1"); }, "a says token=1 " + twice, false},
        {[](WebView& page) {
             page.pageStarted("game://close");
             // The failure that follows such an address is not told as an error: there is no "a 0"
             // in the log.
             page.pageFailed(0, "game://close");
         },
         "a says close " + twice, false},
        {[](WebView& page) { page.pageStarted("game://a/game://b"); }, "", true},
        {[](WebView& page) { page.messageReceived("hello"); }, "a says hello ", true},
        {[](WebView& page) { page.messageReceived("close it"); }, "a says close it " + twice, false},
        {[](WebView& page) { page.closing(); }, "a closed " + twice, false},
    };
    for (const Case& each : cases) {
        VexaWebWindow::ShowWeb("https://page.test/", config("a"));
        each.happens(*pages.page);
        // Asked before any frame runs: the window closes at once, even though part of the telling
        // comes later.
        EXPECT_EQ(isOpen(), each.staysOpen) << each.told;
        EXPECT_EQ(take(), each.told);
        // Ends the cases that left the window open, and take drops what that tells, so the next
        // case starts with an empty log.
        VexaWebWindow::Close();
        take();
    }
    EXPECT_NE(pages.script.find("'game://close'"), std::string::npos);
}

// A sign-in page closes with its answer, and leads to the next one.
TEST_F(VexaWebWindowTest, EachPageActsOnItsOwnWindow) {
    VexaWebWindow::Config first = config("a");
    // The next page is opened from within the callback of the first, while that one still handles
    // its loading.
    first.callbackPageLoaded = [this](const std::string&) {
        VexaWebWindow::ShowWeb("https://b/", config("b"));
    };
    VexaWebWindow::ShowWeb("https://a/", first);
    // Kept here because pages.page turns to the new page as soon as b opens.
    const Ref<WebView> page = pages.page;
    page->pageFinished(200, "https://a/");
    // A late failure of the first page must neither close b nor be told: the log has only the
    // closings of a.
    page->pageFailed(0, "https://a/");
    EXPECT_TRUE(isOpen());
    EXPECT_EQ(pages.script, "") << "that page is gone";
    EXPECT_EQ(take(), "a closed a closed ");
    EXPECT_EQ(pages.loaded, (std::vector<std::string>{"https://a/", "https://b/"}));

    VexaWebWindow::Config again = config("c");
    again.callbackClose = [this] { VexaWebWindow::ShowWeb("https://d/", config("d")); };
    VexaWebWindow::ShowWeb("https://c/", again);
    // Opening c closed b, with the same two calls as any other closing.
    EXPECT_EQ(take(), "b closed b closed ");
}

TEST_F(VexaWebWindowTest, ClosesAlone) {
    VexaWebWindow::ShowWebWithClose("https://page.test/", config("a"));
    client.frames(1);
    client.click(VexaWebWindow::webviewInstance->btnClose);
    EXPECT_FALSE(isOpen());

    VexaWebWindow::ShowWeb("https://page.test/");
    client.frames(1);
    Input::press(Key::escape);
    client.frames(1);
    EXPECT_FALSE(isOpen());
    // The window has used up the key, so whatever asks for the back button after it finds nothing
    // pressed.
    EXPECT_FALSE(BackButtonHandler::IsBackButtonPressed) << "nothing else closes with it";
    // Closing when nothing is open does nothing.
    VexaWebWindow::Close();
}

TEST_F(VexaWebWindowTest, StaysWhileThePlayerFetchesACodeElsewhere) {
    const auto leaveAndComeBack = [] {
        for (const bool paused : {true, false}) Application::paused(paused);
    };
    // There is a session but no team yet, so the player is still signing in, and leaving the app
    // keeps the page open.
    Session::init();
    VexaWebWindow::ShowWeb("https://page.test/");
    leaveAndComeBack();
    EXPECT_TRUE(isOpen());
    Session::init().teamInfo = std::make_shared<TeamInfo>();
    leaveAndComeBack();
    EXPECT_FALSE(isOpen()) << "his line was lost meanwhile";
    Session::release();
}

TEST(VexaWebWindow, LeavesPagesToTheBrowserWhereThereIsNoOther) {
    TestClient client;
    int32_t error = -1;
    // No page can report here, so the error of 0 is what tells the caller that no window came. It
    // starts at -1 to show that the callback ran.
    VexaWebWindow::ShowWeb("https://page.test/", {.callbackError = [&](int32_t status) { error = status; }});
    EXPECT_EQ(client.device.browser.opened, std::vector<std::string>{"https://page.test/"});
    client.frames(1);
    EXPECT_EQ(error, 0);
    EXPECT_FALSE(VexaWebWindow::webviewInstance);
}

} // namespace
} // namespace game
