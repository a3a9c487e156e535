/*
 * Sets the window's height in each late frame so that its fullest list just shows its rows.
 * missing() measures what each list lacks and converts that into window height by way of
 * growthOf(). onLateFrame() adds the result to the present height and keeps it between leastHeight
 * and the height from the template.
 */
#include "client/widgets/layout/RowsHeight.h"

#include <algorithm>
#include <cmath>

#include "client/ui/lists/SmartGrid.h"
#include "client/widgets/layout/UprightPlace.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(RowsHeight, Component, leastHeight)

constexpr float endless = 1e6f;

// How much higher a part gets with a window that is higher by 1.
static float growthOf(const SceneObject* part, const SceneObject& window) {
    // Multiplies the anchor spans from the part up to the window. A list over the full height of a
    // panel that spans half the window gets 0.5, so 40 missing in the list takes 80 more of
    // window. Fixed anchors, or a parent without a Rect, give 0.
    float growth = 1;
    for (; part && part != &window; part = part->parent()) {
        const auto* rect = part->get<Rect>();
        growth *= rect ? rect->anchorMax.y - rect->anchorMin.y : 0;
    }
    return part ? growth : 0;
}

static float heightOfRows(const ScrollView& view) {
    auto* const grid = view.content->object()->get<SmartGrid>();
    if (!grid) return view.content->size().y;
    // A grid without data or lines needs no height, whatever its layout would report.
    return grid->HasData() && grid->calcLineCount() > 0 ? grid->layoutHeight().preferred : 0;
}

std::optional<float> RowsHeight::missing() const {
    std::optional<float> most;
    const auto count = [&](const SceneObject* list, float more) {
        const float growth = growthOf(list, *object());
        // A list with room to spare has a negative value, so the start must lie far below: of -30
        // and -10 the -10 wins, and the window shrinks by 10. Lists that do not grow with the
        // window are left out, which also avoids dividing by 0.
        if (growth > 0) most = std::max(most.value_or(-endless), more / growth);
    };
    for (GridLayout* each : object()->allInTree<GridLayout>())
        count(each->object(), each->layoutHeight().preferred - Rect::of(*each->object()).size().y);
    for (const ScrollView* each : object()->allInTree<ScrollView>()) {
        if (each->vertical && each->content)
            count(each->object(), heightOfRows(*each) - each->view().size().y);
    }
    return most;
}

void RowsHeight::onLateFrame() {
    Rect& rect = Rect::of(*object());
    const Vector2 size = rect.size();
    const bool isElsewhere = isScreenUpright() && object()->get<UprightPlace>();
    // Kept once for each of the two places, before setSize() below changes sizeDelta for the first
    // time there.
    std::optional<float>& delta = delta_[isElsewhere];
    if (!delta) delta = rect.sizeDelta.y;
    // Size less sizeDelta is what the anchors give. At size 500 and sizeDelta -100 that is 600;
    // with -40 from the template, full is 560.
    const float full = size.y - rect.sizeDelta.y + *delta; // a stretched window has less on a lower screen
    const std::optional<float> more = missing();
    // The lower bound is cut to full because std::clamp needs its bounds in order.
    const float height = more                ? std::clamp(size.y + *more, std::min(leastHeight, full), full)
                         : heightWithout > 0 ? std::min(heightWithout, full)
                                             : full;
    // Differences up to half a unit are ignored, so rounding does not set the size anew in each
    // frame.
    if (std::abs(height - size.y) > 0.5f) rect.setSize({size.x, height});
}

} // namespace game
