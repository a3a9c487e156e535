/*
 * Collects places in a block whose size grows to cover them, and joins whole blocks by shifting
 * their places.
 */
#include "engine/look/Block.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace game {

void Block::add(SceneObject& child, Vector2 corner, Vector2 childSize) {
    places.push_back({&child, corner, childSize});
    size = Vector2::Max(size, corner + childSize);
}

void Block::add(const Block& other, Vector2 corner) {
    for (const Layout::Place& each : other.places)
        places.push_back({each.child, each.corner + corner, each.size});
    size = Vector2::Max(size, corner + other.size);
}

void Block::addBelow(const Block& other, float gap) {
    // Below 40, with a gap of 8, a block 20 high starts at 48 and the size becomes 68. The first
    // one starts at 0.
    if (!other.empty()) add(other, {0, empty() ? 0 : size.y + gap});
}

// Five elements of 90 with gaps of 10 need 490. In a width of 400, filling from the left gives
// four and one. From the right, lines are full at 245, so the last three stand at the bottom and
// two above.
Block Block::inLines(const std::vector<SceneObject*>& all, float width, const Lines& how) {
    const auto widthOf = [&](SceneObject* each) {
        return std::min(width, std::max(how.least, Layout::widthOf(*each).preferred));
    };
    std::vector<SceneObject*> order = all;
    float together = -how.gap;
    for (SceneObject* each : all) together += widthOf(each) + how.gap;
    // From the right all lines are about as long.
    const float enough = how.fromRight ? together / std::ceil(together / width) : width;
    if (how.fromRight) std::ranges::reverse(order);
    std::vector<Block> lines;
    for (SceneObject* each : order) {
        const float own = widthOf(each);
        const float used = lines.empty() ? 0 : lines.back().size.x;
        if (lines.empty() || used >= enough || used + how.gap + own > width) lines.emplace_back();
        Block& line = lines.back();
        line.add(*each, {line.empty() ? 0 : line.size.x + how.gap, 0}, {own, how.height});
    }
    if (how.fromRight) std::ranges::reverse(lines);
    Block block;
    for (Block& line : lines) {
        if (how.fromRight) {
            // The line was filled in reverse from the left; mirroring it restores the order and
            // puts the last one at the right edge.
            for (Layout::Place& each : line.places) each.corner.x = width - each.corner.x - each.size.x;
        }
        block.addBelow(line, how.gap);
    }
    return block;
}

} // namespace game
