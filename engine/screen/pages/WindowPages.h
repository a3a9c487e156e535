#pragma once

#include <string>

#include "engine/device/WebView.h"

namespace game {

// Web pages within the window, by the program WebPage beside this one. Where that is missing or ends by
// itself, a page opens in the player's browser.
class WindowPages : public WebPages {
public:
    bool isAvailable() override;
    void load(WebView& view) override;
    void runScript(WebView& view, const std::string& script) override;
    void clearCookies() override;
};

} // namespace game
