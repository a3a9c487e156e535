/*
 * Lays out facts in two ways. A few of them without other parts can share one line, where the
 * width left over is spread among them; a column takes pictures, marks, facts, texts, fields and
 * groups, in this order from the top. isLine() has to hold before line() is called, which divides
 * by the number of facts. Parts are dressed or sized while they are placed.
 */
#include "engine/look/FactsPlan.h"

#include <algorithm>

#include "engine/look/AutoLayout.h"
#include "engine/look/PartLooks.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

namespace game {

static constexpr float lineHeight = 28, between = 28;

// --- In a line ---

float FactsPlan::lineWidth(const Parts& parts) {
    // Starts below zero because there is one gap fewer than facts: 100, 120 and 80 make 356.
    float width = -between;
    for (const SceneObject* each : parts[Role::Fact]) width += PartLooks::factWidth(*each) + between;
    return width;
}

bool FactsPlan::isLine(const Parts& parts, float width) {
    constexpr std::size_t most = 4;
    const std::size_t facts = parts[Role::Fact].size();
    // The counts differ as soon as a part has another of these roles, and that rules the line out.
    return facts > 0 && facts <= most && facts == parts.count(roles) && lineWidth(parts) <= width;
}

Block FactsPlan::line(const Parts& parts, float width) {
    const auto& facts = parts[Role::Fact];
    // Those 356 in a width of 416 give each of the three facts 20 more.
    const float more = (width - lineWidth(parts)) / static_cast<float>(facts.size());
    Block line;
    for (SceneObject* each : facts) {
        const float own = PartLooks::factWidth(*each) + more;
        PartLooks::dressFact(*each, own);
        line.add(*each, {line.empty() ? 0 : line.size.x + between, 0}, {own, lineHeight});
    }
    return line;
}

// --- One below the other ---

// Gives the number of facts that stand beside them.
static std::size_t addPictures(Block& block, const Parts& parts, float width) {
    constexpr float side = 92, gap = 14, leastBeside = 150;
    for (SceneObject* each : parts[Role::Picture]) {
        const Vector2 own = Parts::ownSize(*each), size = own.x > 0 ? own : Vector2(side, side);
        const bool fits = block.empty() || block.size.x + gap + size.x <= width;
        const Vector2 corner = fits ? Vector2(block.size.x + gap, 0) : Vector2(0, block.size.y + gap);
        block.add(*each, block.empty() ? Vector2() : corner, size);
    }
    const float from = block.size.x + gap, free = width - from;
    // With less than 150 beside the pictures, all facts are left to the column below.
    if (block.empty() || free < leastBeside) return 0;
    const auto& facts = parts[Role::Fact];
    std::size_t beside = 0;
    // Stops at the first fact that is too wide, so that the others follow below in their order.
    while (beside < std::min<std::size_t>(facts.size(), 3) && PartLooks::factWidth(*facts[beside]) <= free)
        ++beside;
    // Three lines take 84 of the 92 and start at 4, a single one starts at 32.
    const float top = std::max(0.0f, (side - static_cast<float>(beside) * lineHeight) / 2);
    for (std::size_t i = 0; i < beside; ++i) {
        PartLooks::dressFact(*facts[i], free);
        block.add(*facts[i], {from, top + static_cast<float>(i) * lineHeight}, {free, lineHeight});
    }
    return beside;
}

// A group with a template has its own size; others are as wide as there is room.
static Vector2 sizeOfGroup(SceneObject& group, float width) {
    const Vector2 own = Parts::ownSize(group);
    const float wanted = own.x > 0                 ? own.x
                         : group.get<AutoLayout>() ? width
                                                   : Layout::widthOf(group).preferred;
    Rect& rect = Rect::of(group);
    // The width is set before the height is asked for, since AutoLayout::layoutHeight() reads it
    // from the Rect.
    rect.setSize({std::min(width, wanted), rect.size().y});
    return {std::min(width, wanted), Layout::heightOf(group).preferred};
}

Block FactsPlan::column(const Parts& parts, float width) {
    constexpr float gap = 8, markHeight = 26, barHeight = 24, fieldHeight = 38;
    Block column;
    const auto add = [&](SceneObject& part, Vector2 size) {
        Block one;
        one.add(part, {}, size);
        column.addBelow(one, gap);
    };
    const std::size_t placed = addPictures(column, parts, width);
    for (SceneObject* each : parts[Role::Mark])
        Rect::of(*each).setSize({PartLooks::dressMark(*each), markHeight});
    column.addBelow(Block::inLines(parts[Role::Mark], width, {markHeight, 6}), gap);
    // Gathered as one block first, so that the gap of 8 comes above the facts and not between
    // their lines.
    Block facts;
    for (std::size_t i = placed; i < parts[Role::Fact].size(); ++i) {
        SceneObject& fact = *parts[Role::Fact][i];
        PartLooks::dressFact(fact, width);
        facts.add(fact, {0, facts.size.y}, {width, lineHeight});
    }
    column.addBelow(facts, gap);
    for (SceneObject* each : parts[Role::Text]) {
        each->get<Label>()->wraps = true;
        Rect& rect = Rect::of(*each);
        // How high wrapped text gets depends on its width, so that is set first.
        rect.setSize({width, rect.size().y});
        add(*each, {width, Layout::heightOf(*each).preferred});
    }
    for (SceneObject* each : parts[Role::Field]) {
        // A toggle keeps the width that it asks for, up to the room there is; other fields
        // stretch.
        const float own = each->get<Toggle>() ? std::min(width, Layout::widthOf(*each).preferred) : width;
        add(*each, {own, each->get<Slider>() ? barHeight : fieldHeight});
    }
    for (SceneObject* each : parts[Role::Group]) add(*each, sizeOfGroup(*each, width));
    return column;
}

} // namespace game
