#include "engine/ui/Flow.h"

#include <algorithm>

#include "engine/templates/Authored.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(Flow, Layout, spacing, width)

void Flow::addTo(SceneObject& object) {
    if (object.get<Layout>()) return;
    if (!object.get<Graphic>()) object.add<Image>()->color = {0.13f, 0.15f, 0.20f, 1};
    object.add<Flow>();
}

LayoutSize Flow::layoutWidth() {
    if (content_.x == 0) measure();
    return {content_.x, content_.x, 0};
}
LayoutSize Flow::layoutHeight() {
    if (content_.y == 0) measure();
    return {content_.y, content_.y, 0};
}

std::vector<Layout::Place> Flow::arrange() {
    std::vector<Place> places = measure();
    const auto* outer = object()->parent() ? object()->parent()->get<Layout>() : nullptr;
    if (!outer || !outer->running()) Rect::of(*object()).setSize(content_);
    return places;
}

std::vector<Layout::Place> Flow::measure() {
    constexpr float button = 44;
    std::vector<Place> places;
    std::size_t first = 0; // of the line
    const Vector2 begin(padding.left, padding.top);
    Vector2 pen = begin, end;
    float lineHeight = 0;
    // What is no higher than a button stands on the middle of one, so a line looks even.
    const auto endLine = [&] {
        for (; first < places.size(); ++first) {
            const float free = std::min(lineHeight, button) - places[first].size.y;
            places[first].corner.y += std::max(0.0f, free / 2);
        }
    };
    for (SceneObject* child : elements()) {
        const Vector2 size = preferredSize(*child);
        if (size.x == 0) continue;
        if (pen.x > begin.x && pen.x + size.x > width) {
            endLine();
            pen = {begin.x, pen.y + lineHeight + spacing};
            lineHeight = 0;
        }
        places.push_back({child, pen, size});
        lineHeight = std::max(lineHeight, size.y);
        end = {std::max(end.x, pen.x + size.x), pen.y + lineHeight};
        pen.x += size.x + spacing;
    }
    endLine();
    content_ = end + Vector2(padding.right, padding.bottom);
    return places;
}

} // namespace game
