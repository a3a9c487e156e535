#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/device/WebView.h"
#include "engine/loop/FrameLoop.h"

namespace game {

// A device that shows pages within the game. The test plays them.
struct TestPages : WebPages {
    std::vector<std::string> loaded;
    std::string script;
    Ref<WebView> page;                     // the last one
    std::function<void(WebView&)> happens; // on each page, in the frame after

    bool isAvailable() override { return true; }
    void load(WebView& view) override {
        loaded.push_back(view.address());
        page = &view;
        if (!happens) return;
        FrameLoop::post([view = Ref(&view), happens = happens] {
            if (view) happens(*view);
        });
    }
    void runScript(WebView&, const std::string& text) override { script = text; }
};

} // namespace game
