/*
 * Anchors a panel to the left or right edge of its parent, opposite the pointer, then activates it
 * and moves it last.
 */
#include "client/ui/windows/SidePanel.h"

#include "client/ui/windows/Overlays.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/ui/Rect.h"

namespace game {

SceneObject* SidePanel::parent() {
    return Overlays::root();
}

// Its middle is a quarter of the screen away from the edge.
void SidePanel::place(SceneObject& panel) {
    const bool isLeft = Input::pointer().x > static_cast<float>(Screen::width()) * 0.5f;
    const float quarter = Rect::of(*panel.parent()).size().x * 0.25f;
    Rect& rect = Rect::of(panel);
    const Vector2 edge(isLeft ? 0.0f : 1.0f, 0.5f);
    rect.setAnchors(edge, edge);
    // Both anchors lie on that edge, so the offset counts from there: with a parent 1200 wide it
    // is 300 or -300.
    rect.anchoredPosition = {isLeft ? quarter : -quarter, 0};
    rect.pivot = {0.5f, 0.5f};
    panel.setActive(true);
    panel.toLast();
}

} // namespace game
