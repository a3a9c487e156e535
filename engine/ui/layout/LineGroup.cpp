/*
 * Shares out the room of a group among its children in one row or column. On the way up the layout
 * methods join the children's wishes into one; on the way down arrange() gives each child a width,
 * then a height, and moves a pen along the line. vertical() decides which axis is the line, so the
 * same sums serve both directions. Widths come before heights, because a height may depend on the
 * width.
 */
#include "engine/ui/layout/LineGroup.h"

#include <algorithm>
#include <numeric>

#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(LineGroup, Layout, spacing, alignment)
AUTHORED(VerticalGroup, LineGroup)
AUTHORED(HorizontalGroup, LineGroup)

void LineGroup::bare() {
    spacing = 4;
    fitWidth = fitHeight = true;
}

// --- What it wants itself ---

LayoutSize LineGroup::together(const Sizes& sizes, bool along, float padding) const {
    // Along the line wishes add up, across it the largest counts. Children that prefer 10, 20 and
    // 30, with spacing 4 and padding 6, want 60 + 8 + 6 = 74 along and 30 + 6 = 36 across.
    LayoutSize all{0, 0, 0};
    for (const LayoutSize& each : sizes) {
        const auto join = [&](float a, float b) { return along ? a + b : std::max(a, b); };
        all = {join(all.minimum, each.minimum), join(all.preferred, each.preferred),
               join(all.flexible, each.flexible)};
    }
    // For an empty group size() - 1 would wrap around to a huge number.
    const float gaps = along && !sizes.empty() ? spacing * static_cast<float>(sizes.size() - 1) : 0;
    all.minimum += gaps + padding;
    all.preferred += gaps + padding;
    return all;
}

static std::vector<LayoutSize> sizesOf(const std::vector<SceneObject*>& children,
                                       LayoutSize (*sizeOf)(SceneObject&)) {
    std::vector<LayoutSize> sizes;
    for (SceneObject* child : children) sizes.push_back(sizeOf(*child));
    return sizes;
}

LayoutSize LineGroup::layoutWidth() {
    return together(sizesOf(elements(), widthOf), !vertical(),
                    static_cast<float>(padding.left + padding.right));
}

LayoutSize LineGroup::layoutHeight() {
    const auto children = elements();
    giveWidths(children);
    return together(sizesOf(children, heightOf), vertical(),
                    static_cast<float>(padding.top + padding.bottom));
}

// --- What its children get ---

std::vector<float> LineGroup::share(const Sizes& sizes, bool along, float room) const {
    std::vector<float> lengths;
    if (!along) {
        for (const LayoutSize& each : sizes) {
            const float wanted = each.flexible > 0 ? room : std::min(room, each.preferred);
            lengths.push_back(std::max(each.minimum, wanted));
        }
        return lengths;
    }
    // Both sums contain the gaps, so these are paid before anything is shared. Minimums 10 and 20,
    // preferences 30 and 60 and spacing 4 make 34 and 94: a room of 64 gives part 0.5 and the
    // lengths 20 and 40. With less than 34 each child keeps its minimum and the line is longer
    // than the room.
    const LayoutSize all = together(sizes, true, 0);
    const float more = all.preferred - all.minimum;
    const float part = more > 0 ? std::clamp((room - all.minimum) / more, 0.0f, 1.0f) : 0;
    const float rest = all.flexible > 0 ? std::max(0.0f, room - all.preferred) / all.flexible : 0;
    for (const LayoutSize& each : sizes) {
        lengths.push_back(each.minimum + (each.preferred - each.minimum) * part + each.flexible * rest);
    }
    return lengths;
}

// The height of a text follows from its width, so they have that before anybody asks.
std::vector<float> LineGroup::giveWidths(const std::vector<SceneObject*>& children) {
    const std::vector<float> widths = share(sizesOf(children, widthOf), !vertical(), inner().x);
    for (std::size_t i = 0; i < children.size(); ++i) {
        Rect& rect = Rect::of(*children[i]);
        const Vector2 size = rect.size();
        if (size.x != widths[i]) rect.setSize({widths[i], size.y});
    }
    return widths;
}

std::vector<Layout::Place> LineGroup::arrange() {
    const auto children = elements();
    const std::vector<float> widths = giveWidths(children);
    const Vector2 room = inner();
    const std::vector<float> heights = share(sizesOf(children, heightOf), vertical(), room.y);

    const std::vector<float>& lengths = vertical() ? heights : widths;
    const float used = std::accumulate(lengths.begin(), lengths.end(), 0.0f) +
                       (children.empty() ? 0 : spacing * static_cast<float>(children.size() - 1));
    const Vector2 from{static_cast<float>(padding.left), static_cast<float>(padding.top)};
    // Alignment counts upwards but places count downwards, so 1 for the top becomes 0.
    const Vector2 align{alignment.x, 1 - alignment.y};
    // Only free room is aligned: 60 used of 100 at 0.5 starts at 20. A line that is too long
    // starts at the padding and runs over the end.
    float pen = std::max(0.0f, vertical() ? (room.y - used) * align.y : (room.x - used) * align.x);
    std::vector<Place> places;
    for (std::size_t i = 0; i < children.size(); ++i) {
        const Vector2 size{widths[i], heights[i]};
        const Vector2 free = (room - size) * align;
        places.push_back(
            {children[i], from + (vertical() ? Vector2(free.x, pen) : Vector2(pen, free.y)), size});
        pen += lengths[i] + spacing;
    }
    return places;
}

} // namespace game
