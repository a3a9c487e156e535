#include "engine/device/WebView.h"

#include "engine/device/Desktop.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(WebView, Component)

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
    Browser::get().open(view.address());
    FrameLoop::post([view = Ref(&view)] {
        if (view) view->pageFailed(0, view->address());
    });
}

} // namespace game
