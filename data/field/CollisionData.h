#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "core/ids/GridPos.h"
#include "core/values/Tuple2.h"

namespace game {

class BinaryReader;

// Where in a field one may stand: a byte for each cell, x its column and y its row. Battles on several
// threads read the same grid, so one that blocks cells of its own takes a copy first.
class CollisionData {
public:
    // Any value but Movable stops movement.
    static constexpr uint8_t Movable = 1;
    static constexpr uint8_t Blocked = 255;
    // The most columns, and the most rows.
    static constexpr int32_t MaxSize = 32767;

    CollisionData() = default;
    // All cells movable.
    CollisionData(int32_t w, int32_t h) { init(w, h); }
    // From a drawing, a text for each row: '0' is movable, anything else blocked. The first row gives the
    // width; what others lack of it is blocked.
    explicit CollisionData(std::span<const std::string_view> rows);

    int32_t w() const { return w_; }
    int32_t h() const { return h_; }
    GridPos GetCenter() const { return {w_ / 2, h_ / 2}; }

    // 0 outside the grid.
    uint8_t getData(int32_t x, int32_t y) const { return contains(x, y) ? datas_[at(x, y)] : 0; }
    bool isMovable(int32_t x, int32_t y) const { return getData(x, y) == Movable; }
    // Whether any cell stops movement.
    bool IsValid() const;
    // Whether one can walk from the cell, in straight steps, to a distance of `depth` columns or rows. No for
    // a small pocket. `history` begins empty and gathers the cells that were looked at.
    bool Unclosed(int32_t x, int32_t y, std::vector<Tuple2>& history, int32_t depth) const;

    // A new grid, with all cells movable.
    void init(int32_t w, int32_t h);
    // Nothing happens outside the grid.
    void setData(int32_t x, int32_t y, uint8_t val) {
        if (contains(x, y)) datas_[at(x, y)] = val;
    }
    // A line without gaps at its corners, both ends included.
    void setDataInLine(GridPos s, GridPos e, uint8_t val);

    // The field's collision file. One that is too short for its size, or whose size cannot be, throws and
    // leaves the grid as it was.
    std::vector<uint8_t> Save() const;
    void Load(BinaryReader& reader);

    bool operator==(const CollisionData&) const = default;

private:
    bool contains(int32_t x, int32_t y) const { return 0 <= x && x < w_ && 0 <= y && y < h_; }
    std::size_t at(int32_t x, int32_t y) const { return static_cast<std::size_t>(y) * w_ + x; }

    int32_t w_ = 0;
    int32_t h_ = 0;
    std::vector<uint8_t> datas_; // row by row
};

} // namespace game
