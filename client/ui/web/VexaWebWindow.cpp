/*
 * Shows a web page in a window, one at a time through webviewInstance, and passes what the page
 * does to the callbacks in its Config. ShowWeb closes the window before, makes a new one, lets
 * Init choose the page and listen to it, and then loads the URL. Page starts and messages go
 * through takeMessage to OnMessage, failures to onPageFailed. Closing goes through end(), which
 * does its work once per window.
 */
#include "client/ui/web/VexaWebWindow.h"

#include <string_view>
#include <utility>

#include "client/app/status/VersionCheckModule.h"
#include "client/ui/buttons/BackButtonHandler.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "core/text/TextUtil.h"
#include "engine/device/Input.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"

namespace game {

AUTHORED(VexaWebWindow, Component, withClose, noClose, pageWithClose, pageNoClose, btnClose)

// --- Opened and closed ---

void VexaWebWindow::ShowWeb(const std::string& url, Config config) {
    Close();
    // Closing the old window runs its callbackClose, which may open a window itself. That one
    // gives way to this request, and its emptied config keeps end() from calling a callback that
    // could open yet another.
    if (VexaWebWindow* const answer = webviewInstance) { // which that has opened
        answer->config_ = {};
        Close();
    }
    auto* const window = Templates::make<VexaWebWindow>("Ui/VexaWebWindow", nullptr);
    if (!window) return;
    webviewInstance = window;
    window->config_ = std::move(config);
    window->object()->setActive(true);
    window->Init();
    if (VersionCheckModule::serverstatus().WebViewSendCloseEvent) {
        GlobalRoutine::Get(tellWhenGone(window, window->config_.callbackClose));
    }
    // Loaded after Init, so that the listeners are there when the page starts.
    window->targetWebView->load(url);
}
void VexaWebWindow::ShowWebWithClose(const std::string& url, Config config) {
    config.withClose = true;
    ShowWeb(url, std::move(config));
}

void VexaWebWindow::Init() {
    withClose->setActive(config_.withClose);
    noClose->setActive(!config_.withClose);
    targetWebView = config_.withClose ? pageWithClose : pageNoClose;
    GUIHelper::AddButtonHandler(btnClose, [this] { end(); });
    targetWebView->userAgent = VersionCheckModule::serverstatus().WebViewUserAgent;
    targetWebView->handlesBackKey = false;
    object()->need<Canvas>().setEnabled(false);

    WebView& page = *targetWebView;
    // An address counts as a message only if it contains the message scheme; otherwise each page
    // visited would reach OnMessage. Text from messageReceived counts without it.
    listen(page.pageStarted, [this](const std::string& url) { takeMessage(url, false); });
    listen(page.pageFailed, [this](int32_t status, const std::string&) { onPageFailed(status); });
    listen(page.pageFinished, [this](int32_t status, const auto& url) { onPageFinished(status, url); });
    listen(page.messageReceived, [this](const std::string& message) { takeMessage(message, true); });
    listen(page.closing, [this] {
        if (ended_) return;
        if (config_.callbackClose) config_.callbackClose();
        end();
    });
}

// Holds its own copy of the callback and a Ref, so it can still make the call when the window is
// gone.
Routine VexaWebWindow::tellWhenGone(Ref<VexaWebWindow> window, std::function<void()> callbackClose) {
    co_await until([window] { return !window || window->ended_; });
    if (callbackClose) callbackClose();
}

void VexaWebWindow::Close() {
    if (webviewInstance) webviewInstance->end();
}
// The callback comes last, because it may open the next web window.
void VexaWebWindow::end() {
    // Callbacks and page events can lead here again while the window closes; the flag lets only
    // the first call through.
    if (std::exchange(ended_, true)) return;
    if (webviewInstance == this) webviewInstance = nullptr;
    object()->setActive(false);
    targetWebView->clearCache();
    object()->destroy();
    if (config_.callbackClose) config_.callbackClose();
}

void VexaWebWindow::ClearCache() {
    WebPages::get().clearCookies();
}

// Shown only now: a page that opens in the player's browser instead has closed this window by now.
void VexaWebWindow::onStart() {
    object()->need<Canvas>().setEnabled(true);
}
void VexaWebWindow::onFrame() {
    if (!Input::wentDown(Key::escape)) return;
    Input::use(Key::escape);
    BackButtonHandler::IsBackButtonPressed = false;
    end();
}

// --- What the page says ---

void VexaWebWindow::OnMessage(const std::string& message) {
    // The callback gets the message before the window ends, also when it is the one that closes
    // it. "close" may stand anywhere in the text.
    if (config_.callbackMessage) config_.callbackMessage(message);
    if (message.find("close") != std::string::npos) end();
}

// Handles a message from the page. False when the text is no message; with msgOnly it is handled all the
// same.
bool VexaWebWindow::processRedirectMessage(const std::string& text, bool msgOnly) {
    constexpr std::string_view scheme = WebView::messageScheme;
    const std::size_t at = text.find(scheme);
    if (at == std::string::npos) {
        if (msgOnly) OnMessage(text);
        return false;
    }
    // Text that contains the scheme twice is not handled. With one, what stands before it is
    // dropped: the scheme followed by "close" gives "close".
    if (text.rfind(scheme) != at) return false;
    OnMessage(text.substr(at + scheme.size()));
    return true;
}

// A message with the scheme ends the window whatever it says. Plain text gives false even when it
// was handled, so it ends the window only if OnMessage does.
void VexaWebWindow::takeMessage(const std::string& text, bool msgOnly) {
    if (!ended_ && processRedirectMessage(text, msgOnly)) end();
}

void VexaWebWindow::onPageFailed(int32_t status) {
    if (ended_) return;
    if (config_.callbackError) config_.callbackError(status);
    end();
}

// A page may have no way back of its own.
static constexpr const char* addCloseButton = R"((function() {
    var button = document.createElement('button');
    button.innerText = 'X';
    button.style.cssText = 'position:fixed;right:0px;top:0px;width:50px;height:50px;background:teal;' +
        'color:white;font-size:20px;z-index:2147483647';
    button.onclick = function() { location.href = '{scheme}close'; };
    document.body.appendChild(button);
})();)";

void VexaWebWindow::onPageFinished(int32_t status, const std::string& url) {
    if (ended_) return;
    // A page that arrives with another status counts as failed: 404 goes to callbackError, and the
    // window closes.
    if (status != 200) return onPageFailed(status);
    if (config_.callbackPageLoaded) config_.callbackPageLoaded(url);
    // Checked again, because callbackPageLoaded may have closed the window.
    if (ended_) return;
    // A click on the button opens the scheme followed by "close". Once pageStarted reports that
    // address, takeMessage passes "close" to OnMessage, which ends the window.
    targetWebView->runScript(replaceAll(addCloseButton, "{scheme}", WebView::messageScheme));
}

} // namespace game
