#include "client/widgets/layout/RowsHeight.h"

#include <algorithm>
#include <cmath>

#include "client/ui/lists/SmartGrid.h"
#include "engine/device/Screen.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(RowsHeight, Component, leastHeight)

constexpr float endless = 1e6f;

static bool growsWith(const SceneObject& window, const SceneObject* part) {
    for (; part && part != &window; part = part->parent()) {
        const auto* rect = part->get<Rect>();
        if (!rect || rect->anchorMin.y > 0 || rect->anchorMax.y < 1) return false;
    }
    return part;
}

static float heightOfRows(const ScrollView& view) {
    auto* const grid = view.content->object()->get<SmartGrid>();
    if (!grid) return view.content->size().y;
    return grid->HasData() && grid->calcLineCount() > 0 ? grid->layoutHeight().preferred : 0;
}

std::optional<float> RowsHeight::missing() const {
    std::optional<float> most;
    for (GridLayout* each : object()->allInTree<GridLayout>()) {
        if (!growsWith(*object(), each->object())) continue;
        most = std::max(most.value_or(-endless),
                        each->layoutHeight().preferred - Rect::of(*each->object()).size().y);
    }
    for (const ScrollView* each : object()->allInTree<ScrollView>()) {
        if (!each->vertical || !each->content || !growsWith(*object(), each->object())) continue;
        most = std::max(most.value_or(-endless), heightOfRows(*each) - each->view().size().y);
    }
    return most;
}

void RowsHeight::onLateFrame() {
    Rect& rect = Rect::of(*object());
    const Vector2 size = rect.size();
    float& full = full_[Screen::height() > Screen::width()];
    if (full == 0) full = size.y;
    const float height = std::clamp(size.y + missing().value_or(endless), std::min(leastHeight, full), full);
    if (std::abs(height - size.y) > 0.5f) rect.setSize({size.x, height});
}

} // namespace game
