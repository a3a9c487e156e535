#include "engine/ui/Flow.h"

#include <algorithm>

#include "engine/templates/Authored.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(Flow, Layout, spacing, padding, width)

void Flow::addTo(SceneObject& object) {
    if (object.get<Layout>()) return;
    if (!object.get<Graphic>()) object.add<Image>()->color = {0.13f, 0.15f, 0.20f, 0.95f};
    object.add<Flow>();
}

std::vector<Layout::Place> Flow::arrange() {
    std::vector<Place> places;
    Vector2 pen{padding, padding}, end;
    float lineHeight = 0;
    for (SceneObject* child : object()->children()) {
        const Vector2 size = child->activeSelf() ? preferredSize(*child) : Vector2::zero;
        if (size.x == 0) continue;
        if (pen.x > padding && pen.x + size.x > width) {
            pen = {padding, pen.y + lineHeight + spacing};
            lineHeight = 0;
        }
        places.push_back({child, pen, size});
        lineHeight = std::max(lineHeight, size.y);
        end = {std::max(end.x, pen.x + size.x), pen.y + lineHeight};
        pen.x += size.x + spacing;
    }
    Rect::of(*object()).setSize(end + Vector2(padding, padding));
    return places;
}

} // namespace game
