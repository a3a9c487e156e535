/*
 * Opens windows by name once both of their locks allow it. leadTo() checks the locks, announces
 * the way through Way::taken and opens an overlay or an ordinary window; leads() ties this to a
 * button.
 */
#include "client/ui/windows/Ways.h"

#include "client/ui/windows/Window.h"

namespace game {

constinit Event<const Way&, const std::any&> Way::taken;

static bool isOpen(const Way& way) {
    if (way.lock != ContentLockType::None && ContentLocks::get().isLock(way.lock, true)) return false;
    return way.content == ContentType::None || ContentLocks::mayEnter(way.content);
}

static WidgetWindow* showOverlay(std::string_view name, std::any param) {
    WidgetWindow* const window = WindowManager::getOverlay(name, true);
    if (!window) return nullptr;
    window->param = std::move(param);
    window->Show(true);
    return window;
}

WidgetWindow* leadTo(const Way& way, std::any param, std::any paramEx) {
    if (!isOpen(way)) return nullptr;
    // Comes before param is moved away, and also when the window then fails to open.
    Way::taken(way, param);
    WidgetWindow* const window =
        way.overlay ? showOverlay(way.window, std::move(param))
                    : WindowManager::open(way.window, way.alone, std::move(param), std::move(paramEx));
    return window && window->isOpened() ? window : nullptr;
}

void leads(Button* button, const Way& way, std::function<void()> action) {
    // The way is copied into the callback, so the caller may pass a temporary one.
    if (!action) action = [=] { leadTo(way); };
    onClick(button, std::move(action));
}

} // namespace game
