/*
 * Turns the screen's safe area into anchors for the panel, as shares of the screen's size, and
 * skips an area that it has already applied.
 */
#include "client/widgets/layout/ScreenSafeAreaHelper.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ScreenSafeAreaHelper, Component)

void ScreenSafeAreaHelper::Refresh() {
    const Screen::Area& safe = Screen::safeArea();
    // Only left and right are taken from the safe area. With a screen 2000 wide and an area from
    // 100 with width 1800, the anchors run from 0.05 to 0.95.
    ApplySafeArea({safe.x, 0, safe.width, static_cast<float>(Screen::height())});
}

void ScreenSafeAreaHelper::ApplySafeArea(const Screen::Area& area) {
    if (area == lastSafeArea_) return;
    lastSafeArea_ = area;
    const Vector2 screen(static_cast<float>(Screen::width()), static_cast<float>(Screen::height()));
    Rect::of(*object()).setAnchors({area.x / screen.x, area.y / screen.y},
                                   {(area.x + area.width) / screen.x, (area.y + area.height) / screen.y});
}

} // namespace game
