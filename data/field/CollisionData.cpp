/*
 * Builds, draws on, searches and stores a grid of cells. Memory holds the cells row by row but the
 * file column by column, so Save and Load place them one at a time. A new size passes checkSize
 * before the cells change, and drawing goes through setData, which drops what lies outside.
 */
#include "data/field/CollisionData.h"

#include <algorithm>
#include <cstdlib>

#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "sync/BinaryReader.h"
#include "sync/BinaryWriter.h"

namespace game {
namespace {

// Within MaxSize the number of cells fits an int32_t: 32767 x 32767 is 1073676289.
void checkSize(int32_t w, int32_t h) {
    if (w < 0 || h < 0 || w > CollisionData::MaxSize || h > CollisionData::MaxSize)
        throw ArgumentException(format("A grid cannot have {0} x {1} cells", w, h));
}

} // namespace

CollisionData::CollisionData(std::span<const std::string_view> rows)
    : CollisionData(rows.empty() ? 0 : static_cast<int32_t>(rows[0].size()),
                    static_cast<int32_t>(rows.size())) {
    for (int32_t y = 0; y < h_; ++y) {
        for (int32_t x = 0; x < w_; ++x) {
            // A row longer than the first loses its surplus, since x ends at w_.
            if (x >= std::ssize(rows[y]) || rows[y][x] != '0') setData(x, y, Blocked);
        }
    }
}

void CollisionData::init(int32_t w, int32_t h) {
    checkSize(w, h);
    datas_.assign(static_cast<std::size_t>(w) * h, Movable);
    w_ = w;
    h_ = h;
}

// Steps along the longer axis while err decides when to move sideways too. Such a diagonal step
// also fills both corner cells, or a diagonal move could slip across the line. From (0,0) to (4,2)
// err starts at 2 and the path is (1,1), (2,1), (3,2), (4,2), with the corners (1,0), (0,1), (3,1)
// and (2,2).
void CollisionData::setDataInLine(GridPos s, GridPos e, uint8_t val) {
    const int32_t dx = std::abs(e.X - s.X), dy = std::abs(e.Y - s.Y);
    const GridPos diagonal = GridPos::GetNormalizedDir(s, e);
    const GridPos straight = dx > dy ? GridPos{diagonal.X, 0} : GridPos{0, diagonal.Y};
    const int32_t steps = std::max(dx, dy), sideSteps = std::min(dx, dy);

    GridPos pos = s;
    int32_t err = steps / 2;
    setData(pos.X, pos.Y, val);
    for (int32_t i = 0; i < steps; ++i) {
        err += sideSteps;
        GridPos step = straight;
        if (err >= steps) {
            err -= steps;
            step = diagonal;
            setData(pos.X + step.X, pos.Y, val);
            setData(pos.X, pos.Y + step.Y, val);
        }
        pos = {pos.X + step.X, pos.Y + step.Y};
        setData(pos.X, pos.Y, val);
    }
}

bool CollisionData::IsValid() const {
    return std::ranges::any_of(datas_, [](uint8_t val) { return val != Movable; });
}

// Searches depth first and stops at the first movable cell that is far enough. Distance counts
// from history.front(), which is why the history has to begin empty. A cell seen before answers
// no, because its first visit already follows the ways on from it.
bool CollisionData::Unclosed(int32_t x, int32_t y, std::vector<Tuple2>& history, int32_t depth) const {
    if (std::ranges::find(history, Tuple2(x, y)) != history.end()) return false;
    history.emplace_back(x, y);
    if (!isMovable(x, y)) return false;

    const Tuple2 start = history.front();
    if (std::max(std::abs(x - start.x), std::abs(y - start.y)) >= depth) return true;
    return Unclosed(x, y - 1, history, depth) || Unclosed(x, y + 1, history, depth) ||
           Unclosed(x - 1, y, history, depth) || Unclosed(x + 1, y, history, depth);
}

// The file holds the width, the height and then the cells column by column.
std::vector<uint8_t> CollisionData::Save() const {
    BinaryWriter file;
    file.Write(w_);
    file.Write(h_);
    for (int32_t x = 0; x < w_; ++x) {
        for (int32_t y = 0; y < h_; ++y) file.Write(datas_[at(x, y)]);
    }
    return file.release();
}

void CollisionData::Load(BinaryReader& reader) {
    const auto w = reader.Read<int32_t>(), h = reader.Read<int32_t>();
    checkSize(w, h);
    // Read before init, so that a short file throws while the old cells still stand. In a grid of
    // 2 columns and 3 rows, cell (1,0) is the fourth in the file but the second in memory.
    const std::span<const uint8_t> cells = reader.ReadBytes(static_cast<std::size_t>(w) * h);
    init(w, h);
    for (int32_t x = 0; x < w; ++x) {
        for (int32_t y = 0; y < h; ++y) datas_[at(x, y)] = cells[static_cast<std::size_t>(x) * h + y];
    }
}

} // namespace game
