#include "engine/ui/Flow.h"

#include <algorithm>

#include "engine/templates/Authored.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"

namespace game {

AUTHORED(Flow, Layout, spacing, notNegative(width))

void Flow::addTo(SceneObject& object) {
    if (object.get<Layout>()) return;
    if (!object.get<Graphic>()) object.add<Image>()->style = "window";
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
    const SceneObject* above = object()->parent();
    const auto* outer = above ? above->get<Layout>() : nullptr;
    if (outer && outer->running()) return measure();
    const auto* space = above ? above->get<Rect>() : nullptr;
    std::vector<Place> places = space ? fit(space->size()) : measure();
    Rect::of(*object()).setSize(content_);
    return places;
}

// So that all of it can be reached, it first gets wider, then its lists give way.
std::vector<Layout::Place> Flow::fit(Vector2 room) {
    constexpr float shortest = 80;
    room *= 0.84f; // there is something around it
    std::vector<Place> places = measure();
    while (content_.y > room.y && width < room.x) {
        width = std::min(width * 1.25f + 1, room.x);
        places = measure();
    }
    for (bool shrinks = true; shrinks && content_.y > room.y;) {
        const float before = content_.y;
        for (const ScrollView* list : object()->allInTree<ScrollView>()) {
            Rect& rect = Rect::of(*list->object());
            const Vector2 size = rect.size();
            if (size.y <= shortest) continue;
            rect.setSize({size.x, std::max(size.y * 0.8f, shortest)});
        }
        places = measure();
        shrinks = content_.y < before; // inner groups tell in the next frame
    }
    return places;
}

std::vector<Layout::Place> Flow::measure() {
    constexpr float row = 64; // of buttons, with the edge around them
    std::vector<Place> places;
    std::size_t first = 0; // of the line
    const Vector2 begin(padding.left, padding.top);
    Vector2 pen = begin, end;
    float lineHeight = 0;
    // What is lower than the line stands in its middle, or in that of its first row.
    const auto endLine = [&] {
        for (; first < places.size(); ++first) {
            const float free = std::min(lineHeight, row) - places[first].size.y;
            places[first].corner.y += std::max(0.0f, free / 2);
        }
    };
    for (SceneObject* child : elements()) {
        Vector2 size = preferredSize(*child);
        if (size.x == 0) continue;
        if (size.x > width && child->get<Label>()) { // a long text has lines of its own
            Rect::of(*child).setSize({width, size.y});
            size = {width, heightOf(*child).preferred};
        }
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
