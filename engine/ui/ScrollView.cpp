#include "engine/ui/ScrollView.h"

#include <algorithm>

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ScrollView, Component, content, horizontal, vertical)

Vector2 ScrollView::normalizedPosition() const {
    const Rect& view = Rect::of(*object());
    const Vector2 hidden = content->size() - view.size();
    const Vector2 before = view.low() - view.toLocal(content->min());
    return {hidden.x > 0 ? before.x / hidden.x : 0, hidden.y > 0 ? before.y / hidden.y : 1};
}

void ScrollView::setNormalizedPosition(Vector2 position) {
    const Vector2 hidden = content->size() - Rect::of(*object()).size();
    const Vector2 change = (normalizedPosition() - position) * hidden;
    if (horizontal && hidden.x > 0) content->anchoredPosition.x += change.x;
    if (vertical && hidden.y > 0) content->anchoredPosition.y += change.y;
}

void ScrollView::onDrag(PointerEvent& event) {
    const Rect& view = Rect::of(*object());
    const Vector2 delta = view.toLocal(event.position) - view.toLocal(event.position - event.delta);
    if (horizontal) content->anchoredPosition.x += delta.x;
    if (vertical) content->anchoredPosition.y += delta.y;
    const Vector2 position = normalizedPosition();
    setNormalizedPosition({std::clamp(position.x, 0.0f, 1.0f), std::clamp(position.y, 0.0f, 1.0f)});
}

} // namespace game
