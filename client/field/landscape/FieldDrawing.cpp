/*
 * Cuts a text into rows and answers questions about its cells. The rows are views into the text,
 * not copies, and blank lines are dropped without taking up a metre. All lookups go through at, so
 * neighbours beyond the edge need no check.
 */
#include "client/field/landscape/FieldDrawing.h"

#include <algorithm>
#include <cmath>

#include "core/text/TextUtil.h"

namespace game {

FieldDrawing::FieldDrawing(std::string_view text) {
    for (std::string_view row : split(text, '\n')) {
        if (row.ends_with('\r')) row.remove_suffix(1);
        if (row.empty()) continue;
        rows_.push_back(row);
        width_ = std::max(width_, static_cast<int>(row.size()));
    }
}

FieldDrawing::Block FieldDrawing::blockAt(int x, int z) const {
    const char kind = at(x, z);
    // Only the cell with no like neighbour to the west or south speaks for the block. Its size is
    // measured along its first row and column.
    if (at(x - 1, z) == kind || at(x, z - 1) == kind) return {x, z, 0, 0};
    Block block{x, z, 1, 1};
    while (at(x + block.width, z) == kind) ++block.width;
    while (at(x, z + block.height) == kind) ++block.height;
    return block;
}

float FieldDrawing::share(int x, int z, std::string_view kinds, int reach) const {
    int found = 0;
    // A reach of 2 covers -2 to 1, the 16 cells around the corner.
    for (int dz = -reach; dz < reach; ++dz) {
        for (int dx = -reach; dx < reach; ++dx) found += kinds.find(at(x + dx, z + dz)) != kinds.npos;
    }
    return static_cast<float>(found) / static_cast<float>(4 * reach * reach);
}

float FieldDrawing::beyond(float x, float z) const {
    const float dx = std::max({-x, x - static_cast<float>(width()), 0.0f});
    const float dz = std::max({-z, z - static_cast<float>(height()), 0.0f});
    return std::hypot(dx, dz);
}

} // namespace game
