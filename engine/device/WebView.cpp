#include "engine/device/WebView.h"

#include "engine/loop/FrameLoop.h"

namespace game {

void WebView::load(const std::string& address) {
    address_ = address;
    WebPages::get().load(*this);
}
void WebView::runScript(const std::string& script) {
    WebPages::get().runScript(*this, script);
}
void WebView::clearCache() {
    WebPages::get().clearCache(*this);
}

void WebPages::load(WebView& view) {
    FrameLoop::post([view = Ref(&view)] {
        if (view) view->pageFailed(0, view->address());
    });
}

} // namespace game
