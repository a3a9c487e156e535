#include "client/ui/lists/ListEmblem.h"

#include <cmath>

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WidgetWindow.h"
#include "core/text/Format.h"
#include "engine/look/Look.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutElement.h"

namespace game {

constexpr auto name = "emblem";

static SceneObject* make(SceneObject& view, const WidgetWindow& window) {
    SceneObject* emblem = SceneObject::create(name, &view);
    emblem->add<LayoutElement>()->ignoreLayout = true;
    auto* picture = emblem->add<Image>();
    picture->sign = Sign(Look::signOf(window.type().name).picture);
    picture->sign.painted = true;
    picture->sign.size = 0.55f;
    picture->color = {0.7f, 0.8f, 1, 0.07f};
    picture->catchesPointer = false;
    return emblem;
}

static float heightBelowRows(const SmartGrid& grid) {
    const float rows = static_cast<float>(grid.calcLineCount()) * (grid.cellSize.y + grid.spacing.y);
    return Rect::of(*grid.Scroll()->object()).size().y - rows - static_cast<float>(grid.padding.top);
}

void ListEmblem::show(const SmartGrid& grid) {
    static const Style well = "well";
    SceneObject& view = *grid.Scroll()->object();
    const auto* ground = view.get<Image>();
    const auto* window = view.getInParents<WidgetWindow>();
    if (!window || !ground || !(ground->style == well) || grid.startAxis != GridLayout::Axis::Horizontal)
        return;
    constexpr float least = 170;
    const float height = heightBelowRows(grid);
    const bool shows = std::min(height, Rect::of(view).size().x) > least;
    SceneObject* emblem = view.child(name);
    if (!emblem && shows) emblem = make(view, *window);
    if (!emblem) return;
    emblem->setActive(shows);
    if (std::abs(Rect::of(*emblem).size().y - height) < 0.5f) return;
    Rect::of(*emblem).place(format("left 0 right 0 bottom 0 height {0}", height));
}

} // namespace game
