/*
 * Works out how wide lists want to be, breaks them into lines and shares out the room. wishOf()
 * gives the width for one list; width(), lines() and placeLine() build on it, so a change there
 * moves the size of the window and the line breaks together. place() breaks the lists into lines,
 * gives each line the same room and lets placeLine() set its lists side by side.
 */
#include "engine/look/ListsPlan.h"

#include <algorithm>
#include <cmath>

#include "engine/look/AutoLayout.h"
#include "engine/look/PartName.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"

namespace game {

// --- How wide ---

// The width of the cells of a list; 0 when they are as wide as the list.
static float cellWidthOf(const SceneObject& list) {
    const auto* view = list.get<ScrollView>();
    if (!view || !view->content) return 0;
    // The first cell with a width of its own speaks for the others.
    for (const SceneObject* cell : view->content->object()->children()) {
        if (const float own = AutoLayout::cellWidth(*cell); own > 0) return own;
    }
    return 0;
}

// The width of a part of the window with lists of its own, which stands beside others.
static float widthBesideOthers(const SceneObject& part) {
    constexpr float largeCell = 100;
    float widestCell = 0;
    for (const ScrollView* each : part.allInTree<ScrollView>()) {
        widestCell = std::max(widestCell, cellWidthOf(*each->object()));
    }
    return widestCell > largeCell ? 580.0f : widestCell > 0 ? 460.0f : 370.0f;
}

// A part with a layout, or a list whose cells name no width, can use whatever is left over. A list
// of fixed cells cannot, so it asks for a whole number of them.
ListsPlan::Wish ListsPlan::wishOf(const SceneObject& list) const {
    const bool alone = lists.size() == 1;
    if (const auto* part = list.get<AutoLayout>())
        return {alone ? part->widthAsWindow(besideFacts ? 580 : 930) : widthBesideOthers(list), true};
    const float cell = cellWidthOf(list);
    if (cell == 0) return {!alone ? 370.0f : besideFacts ? 520.0f : 620.0f, true};
    constexpr float edge = 8, between = 8;
    const float most = !alone ? 370.0f : besideFacts ? 530.0f : 890.0f;
    // The last cell has no space after it, hence the one `between` added. A lone list beside facts
    // with cells of 100 holds floor((530 - 16 + 8) / 108) = 4 and wishes 16 + 4 * 108 - 8 = 440.
    const float count = std::max(1.0f, std::floor((most - 2 * edge + between) / (cell + between)));
    return {2 * edge + count * (cell + between) - between, false};
}

// Starting at -gap makes up for the gap after the last list; without lists the result is -gap.
float ListsPlan::width() const {
    float width = -gap;
    for (const SceneObject* each : lists) width += wishOf(*each).width + gap;
    return width;
}

// --- Where ---

std::vector<std::vector<SceneObject*>> ListsPlan::lines(float width, bool narrow) const {
    constexpr float least = 0.7f; // of what a list wishes
    std::vector<std::vector<SceneObject*>> lines;
    float used = 0;
    for (SceneObject* each : lists) {
        const float own = wishOf(*each).width;
        // With 700 of room, a gap of 10 and three wishes of 370, the second list still fits, as
        // 380 + 259 = 639. The third finds 760 used and begins a new line.
        if (lines.empty() || narrow || used + own * least > width) {
            lines.emplace_back();
            used = 0;
        }
        lines.back().push_back(each);
        used += own + gap;
    }
    return lines;
}

// A row or two of each.
float ListsPlan::leastHeight(float room, bool narrow) const {
    constexpr float least = 94, name = 26;
    return static_cast<float>(lines(room, narrow).size()) * (least + (lists.size() > 1 ? name : 0) + gap) -
           gap;
}

Block ListsPlan::place(Vector2 room, bool narrow, bool fills) const {
    constexpr float least = 60;
    const auto all = lines(room.x, narrow);
    const auto count = static_cast<float>(all.size());
    const bool isPage =
        std::ranges::any_of(lists, [](const SceneObject* each) { return each->get<AutoLayout>(); });
    const float usual = isPage ? 520 : 430;
    // Divides by the number of lines, so there must be a list; PagePlan::body() asks only then.
    // Below 60 a line does not shrink, even if the block then outgrows the room.
    float height = std::max(least, (room.y - gap * (count - 1)) / count);
    if (!fills && !narrow && count == 1) height = std::min(height, usual);
    Block block;
    for (const auto& line : all) block.addBelow(placeLine(line, {room.x, height}), gap);
    return block;
}

// The height of the list with all its rows.
static float heightOf(SceneObject& list, float width) {
    if (const auto* view = list.get<ScrollView>()) return view->content ? view->content->size().y : 0;
    // The width is set first because the height is measured at it; the list keeps that width
    // afterwards.
    Rect& rect = Rect::of(list);
    rect.setSize({width, rect.size().y});
    return Layout::heightOf(list).preferred;
}

// Shares the width between lists by what they wish. Where there are several, each has its name above.
Block ListsPlan::placeLine(const std::vector<SceneObject*>& line, Vector2 room) const {
    constexpr float least = 60, name = 26;
    const auto count = static_cast<float>(line.size());
    // Below zero when the wishes exceed the room. Then each list of the line gives up the same:
    // two wishes of 370 in 700 with a gap of 10 leave -50, so both get 345.
    float free = room.x - gap * (count - 1), takers = 0;
    for (const SceneObject* each : line) {
        free -= wishOf(*each).width;
        takers += wishOf(*each).more;
    }
    Block block;
    for (SceneObject* each : line) {
        const Wish wish = wishOf(*each);
        const bool onlyTakers = takers > 0 && free > 0;
        const float width = wish.width + (!onlyTakers ? free / count : wish.more ? free / takers : 0);
        auto* ground = lists.size() > 1 && each->get<ScrollView>() ? each->get<Graphic>() : nullptr;
        if (ground) ground->caption = PartName::caption(each->name);
        const float top = ground ? name : 0;
        // std::clamp needs room.y to be no less than 60, which place() sees to.
        const float height = compact ? std::clamp(heightOf(*each, width) + top, least, room.y) : room.y;
        block.add(*each, {block.empty() ? 0 : block.size.x + gap, top}, {width, height - top});
    }
    return block;
}

} // namespace game
