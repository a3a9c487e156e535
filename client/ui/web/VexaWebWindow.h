#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/device/WebView.h"
#include "engine/ui/Button.h"

namespace game {

// A web page over everything else: terms, help, news, sign-in. There is at most one. It stays while the
// player is in another program, where he may read the code for a sign-in. Pages speak to the game by going to
// an address like "game://close", which closes it, too.
//
//     VexaWebWindow::ShowWeb(address, {.callbackPageLoaded = [](const std::string& url) { ... }});
//
// Where the device has no such pages, it opens in the player's browser and ends here with an error.
class VexaWebWindow : public Component {
public:
    // Each callback may be absent, close the window and open the next one.
    struct Config {
        bool withClose = false; // with a bar and a button that closes it
        std::function<void(const std::string& url)> callbackPageLoaded = {};
        std::function<void(const std::string& message)> callbackMessage = {};
        std::function<void(int32_t status)> callbackError = {}; // of HTTP, 0 without an answer
        std::function<void()> callbackClose = {};               // may come several times for one window
    };

    static void ShowWeb(const std::string& url, Config config);
    static void ShowWeb(const std::string& url) { ShowWeb(url, {}); }
    static void ShowWebWithClose(const std::string& url, Config config);
    static void Close();
    static void ClearCache(); // players are signed out of all pages

    // --- Set by its template ---
    Ref<SceneObject> withClose, noClose; // one of them is shown
    Ref<WebView> pageWithClose, pageNoClose;
    Ref<Button> btnClose;

    inline static Ref<VexaWebWindow> webviewInstance; // none while none is open

    void onStart() override;
    void onFrame() override;
    COMPONENT

private:
    void Init();
    static Routine tellWhenGone(Ref<VexaWebWindow> window, std::function<void()> callbackClose);
    void end();
    void OnMessage(const std::string& message);
    bool processRedirectMessage(const std::string& text, bool msgOnly);
    void takeMessage(const std::string& text, bool msgOnly);
    void onPageFailed(int32_t status);
    void onPageFinished(int32_t status, const std::string& url);

    Config config_;
    Ref<WebView> targetWebView;
    bool ended_ = false;
};

} // namespace game
