#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>

namespace game {

// A cell of an integer grid: X is the column, Y the row. (-1, -1) is no position.
struct GridPos {
    int32_t X = 0;
    int32_t Y = 0;

    static const GridPos Zero;

    bool IsInvalid() const { return X == -1 && Y == -1; }

    int32_t getDistSq(const GridPos& pos) const {
        const int32_t x = X - pos.X, y = Y - pos.Y;
        return x * x + y * y;
    }

    // Each coordinate as -1, 0 or 1: a step to one of the eight neighbours.
    GridPos getNormalized() const { return {(X > 0) - (X < 0), (Y > 0) - (Y < 0)}; }
    static GridPos GetNormalizedDir(const GridPos& s, const GridPos& e) {
        return GridPos{e.X - s.X, e.Y - s.Y}.getNormalized();
    }

    // "3,-2"
    std::string ToString() const;

    bool operator==(const GridPos&) const = default;
};

inline constexpr GridPos GridPos::Zero{0, 0};

} // namespace game

template <>
struct std::hash<game::GridPos> {
    std::size_t operator()(const game::GridPos& pos) const {
        return std::hash<uint64_t>()(static_cast<uint64_t>(pos.X) << 32 | static_cast<uint32_t>(pos.Y));
    }
};
