#include "client/ui/lists/ListEmblem.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WidgetWindow.h"
#include "core/text/Format.h"
#include "engine/look/Look.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/layout/LayoutElement.h"

namespace game {

constexpr auto name = "emblem";

// The picture for the innermost widget around the list whose name says something.
static Sign signFor(const SceneObject& view) {
    Sign sign;
    for (const SceneObject* each = &view; each && sign.picture.empty(); each = each->parent()) {
        if (const auto* widget = each->get<WidgetBase>())
            sign.picture = Look::signOf(widget->type().name).picture;
    }
    return sign;
}

// Makes the list's emblem. None where no name says anything: without a picture it would be a pale patch.
static SceneObject* make(SceneObject& view) {
    Sign sign = signFor(view);
    if (sign.picture.empty()) return nullptr;
    SceneObject* emblem = SceneObject::create(name, &view);
    emblem->add<LayoutElement>()->ignoreLayout = true;
    auto* picture = emblem->add<Image>();
    picture->sign = std::move(sign);
    picture->sign.painted = true;
    picture->sign.size = 0.55f;
    picture->color = {0.7f, 0.8f, 1, 0.07f};
    picture->catchesPointer = false;
    return emblem;
}

// Whether the list lies on a ground, its own one or that of the panel that it stands on.
static bool hasGround(const SceneObject& view) {
    static const Style grounds[] = {"well", "window", "group"};
    const auto* ground = view.getInParents<Image>();
    return ground && std::ranges::count(grounds, ground->style) > 0;
}

static float heightBelowRows(const SmartGrid& grid) {
    const float rows = static_cast<float>(grid.calcLineCount()) * (grid.cellSize.y + grid.spacing.y);
    return Rect::of(*grid.Scroll()->object()).size().y - rows - static_cast<float>(grid.padding.top);
}

void ListEmblem::show(const SmartGrid& grid) {
    SceneObject& view = *grid.Scroll()->object();
    if (!view.getInParents<WidgetWindow>() || !hasGround(view) ||
        grid.startAxis != GridLayout::Axis::Horizontal)
        return;
    constexpr float least = 170;
    const float height = heightBelowRows(grid);
    const bool shows = std::min(height, Rect::of(view).size().x) > least;
    SceneObject* emblem = view.child(name);
    if (!emblem && shows) emblem = make(view);
    if (!emblem) return;
    emblem->setActive(shows);
    if (std::abs(Rect::of(*emblem).size().y - height) < 0.5f) return;
    Rect::of(*emblem).place(format("left 0 right 0 bottom 0 height {0}", height));
}

} // namespace game
