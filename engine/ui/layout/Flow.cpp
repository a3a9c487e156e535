/*
 * Places children from left to right and begins a new line where the next one would go past the
 * width. The size questions and arrange all rest on measure, which keeps nothing between calls.
 * Under a running layout of the parent, arrange takes the width it was given; otherwise it sets
 * the object's own size as well.
 */
#include "engine/ui/layout/Flow.h"

#include <algorithm>

#include "engine/templates/Authored.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(Flow, Layout, spacing, notNegative(width))

void Flow::addTo(SceneObject& object, const Style& style) {
    if (object.get<Layout>()) return;
    if (!object.get<Graphic>()) object.add<Image>()->style = style;
    object.add<Flow>();
}

bool Flow::hasOuter() const {
    const SceneObject* above = object()->parent();
    const auto* outer = above ? above->get<Layout>() : nullptr;
    return outer && outer->running();
}

LayoutSize Flow::layoutWidth() {
    const float all = measure(width).size.x;
    return {all, all, 0};
}
LayoutSize Flow::layoutHeight() {
    // The height follows from the width, so an outer layout must have set the width before it
    // asks.
    const float all = measure(hasOuter() ? Rect::of(*object()).size().x : width).size.y;
    return {all, all, 0};
}

std::vector<Layout::Place> Flow::arrange() {
    if (hasOuter()) return measure(Rect::of(*object()).size().x).places;
    const Lines lines = measure(width);
    Rect::of(*object()).setSize(lines.size);
    return lines.places;
}

Flow::Lines Flow::measure(float room) const {
    Lines all;
    const Vector2 begin(padding.left, padding.top), end(padding.right, padding.bottom);
    std::size_t first = 0; // of the line
    Vector2 pen = begin;
    float height = 0;
    // Runs when a line is complete, as its height is known only then: a child of 20 in a line of
    // 30 moves down by 5.
    const auto endLine = [&] { // what is lower stands in its middle
        for (; first < all.places.size(); ++first) {
            all.places[first].corner.y += (height - all.places[first].size.y) / 2;
        }
    };
    for (SceneObject* child : elements()) {
        const Vector2 size = preferredSize(*child);
        if (size.x == 0) continue;
        // The first of a line never wraps, however wide it is. With room 100, edges of 10 and
        // spacing 6, a second child of 40 would end at 56 + 40 + 10 = 106 and wraps. The half unit
        // allows for rounding.
        if (pen.x > begin.x && pen.x + size.x + end.x > room + 0.5f) {
            endLine();
            pen = {begin.x, pen.y + height + spacing};
            height = 0;
        }
        all.places.push_back({child, pen, size});
        height = std::max(height, size.y);
        all.size = Vector2::Max(all.size, pen + Vector2(size.x, height) + end);
        pen.x += size.x + spacing;
    }
    endLine();
    return all;
}

} // namespace game
