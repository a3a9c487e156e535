/*
 * Fills a table that holds, for each open cell and direction, a signed count of steps: above 0 the
 * steps to a jump point or, on a diagonal, to a cell with one straight ahead; below 0 the free
 * steps before the way is blocked; 0 for no step. CalculateMap clears the table and lets a
 * Calculation fill it from the grid. SaveMap and LoadMap walk the open cells in the same row
 * order, so the file needs no positions.
 */
#include "data/paths/PrecomputeMap.h"

#include <cstdio>
#include <cstdlib>

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "sync/BinaryReader.h"
#include "sync/BinaryWriter.h"

namespace game::JPSPlus {
namespace {

// LoadMap reads a cell's distances in this order, so it has to be the order of jumpDistance, which
// SaveMap walks.
constexpr Dir allDirs[] = {Dir::Down, Dir::DownRight, Dir::Right, Dir::UpRight,
                           Dir::Up,   Dir::UpLeft,    Dir::Left,  Dir::DownLeft};

GridPos moved(GridPos cell, Dir dir, int32_t steps = 1) {
    const GridPos step = stepOf(dir);
    return {cell.X + step.X * steps, cell.Y + step.Y * steps};
}

} // namespace

// The other members read the grid through grid_, since the parameter is empty once moved from, so
// grid_ must stay declared first.
PrecomputeMap::PrecomputeMap(std::shared_ptr<const CollisionData> grid)
    : grid_(std::move(grid)),
      width_(grid_->w()),
      height_(grid_->h()),
      cells_(static_cast<std::size_t>(width_) * height_) {}

// Computes the distances of a whole map.
class PrecomputeMap::Calculation {
public:
    explicit Calculation(PrecomputeMap& map)
        : cells_(map.cells_), width_(map.width_), height_(map.height_), stride_(width_ + 2) {
        open_.resize(static_cast<std::size_t>(stride_) * (height_ + 2));
        for (int32_t y = 0; y < height_; ++y) {
            for (int32_t x = 0; x < width_; ++x) open_[place(x, y)] = map.IsEmpty({x, y});
        }
    }

    // A distance follows from those of the next cell in its direction, so that cell comes first.
    void run() {
        // Rows come first because both later passes read Left and Right of the next cell when they
        // compute diagonals.
        for (int32_t y = 0; y < height_; ++y) {
            for (int32_t x = 0; x < width_; ++x) calculate<Dir::Left>(x, y);
            for (int32_t x = width_ - 1; x >= 0; --x) calculate<Dir::Right>(x, y);
        }
        for (int32_t y = 0; y < height_; ++y) {
            for (int32_t x = 0; x < width_; ++x) {
                calculate<Dir::Up>(x, y);
                calculate<Dir::UpLeft>(x, y);
                calculate<Dir::UpRight>(x, y);
            }
        }
        for (int32_t y = height_ - 1; y >= 0; --y) {
            for (int32_t x = 0; x < width_; ++x) {
                calculate<Dir::Down>(x, y);
                calculate<Dir::DownLeft>(x, y);
                calculate<Dir::DownRight>(x, y);
            }
        }
    }

private:
    std::ptrdiff_t place(int32_t x, int32_t y) const {
        // The border shifts both coordinates by one: at width 4 the stride is 6, so (0, 0) lies at
        // 7 and (-1, -1) at 0.
        return static_cast<std::ptrdiff_t>(y + 1) * stride_ + x + 1;
    }
    std::ptrdiff_t offset(Dir dir) const {
        return static_cast<std::ptrdiff_t>(stepOf(dir).Y) * stride_ + stepOf(dir).X;
    }

    template <Dir dir>
    void calculate(int32_t x, int32_t y) {
        const uint8_t* const open = &open_[place(x, y)];
        if (!open[0] || !open[offset(dir)]) return;
        // No diagonal step cuts a corner.
        if (isDiagonal(dir) && (!open[offset(turned(dir, 1))] || !open[offset(turned(dir, -1))])) return;

        JumpDistances& cell = cells_[static_cast<std::size_t>(y) * width_ + x];
        // cells_ has no border, so its step uses width_ and not offset(). The tests above have
        // shown that the next cell lies in the grid.
        const JumpDistances& next = (&cell)[stepOf(dir).Y * width_ + stepOf(dir).X];
        const int32_t further = next.GetDistance(dir);
        const bool found = isDiagonal(dir)
                               ? next.GetDistance(turned(dir, 1)) > 0 || next.GetDistance(turned(dir, -1)) > 0
                               : IsJumpPoint(open + offset(dir), dir);
        // If the next cell is blocked in this direction, its 0 becomes -1 here, then -2 and -3
        // further back. If the next cell is a place to stop, the values are 1, 2, 3. The 1
        // replaces whatever lies further on, so the nearest stop counts.
        cell.SetDistance(dir, found ? 1 : further > 0 ? further + 1 : further - 1);
    }

    // Whether a wall beside the cell behind ends here, so that a path may turn around it.
    bool IsJumpPoint(const uint8_t* open, Dir dir) const {
        // `open` is the cell being entered. Its side is open while the side of the cell before is
        // a wall, and since no diagonal cuts that corner, the turn has to happen here.
        const uint8_t* const behind = open - offset(dir);
        const std::ptrdiff_t side = offset(turned(dir, 2));
        return (open[side] && !behind[side]) || (open[-side] && !behind[-side]);
    }

    std::vector<JumpDistances>& cells_;
    const int32_t width_;
    const int32_t height_;
    const int32_t stride_;
    std::vector<uint8_t> open_; // with a border of walls
};

void PrecomputeMap::CalculateMap() {
    // calculate() leaves blocked directions untouched, so old distances have to go first.
    cells_.assign(cells_.size(), {});
    Calculation(*this).run();
}

// Saves the blocked directions of each open cell, then the distances in all others.
std::vector<uint8_t> PrecomputeMap::SaveMap() const {
    BinaryWriter file;
    for (int32_t y = 0; y < height_; ++y) {
        for (int32_t x = 0; x < width_; ++x) {
            if (!IsEmpty({x, y})) continue;
            const JumpDistances& cell = (*this)[{x, y}];
            file.Write(cell.blockedDirectionBitfield);
            for (const int16_t distance : cell.jumpDistance) {
                if (distance != 0) file.Write(distance);
            }
        }
    }
    return file.release();
}

void PrecomputeMap::LoadMap(BinaryReader& reader) {
    cells_.assign(cells_.size(), {});
    for (int32_t y = 0; y < height_; ++y) {
        for (int32_t x = 0; x < width_; ++x) {
            const GridPos cell{x, y};
            if (!IsEmpty(cell)) continue;
            JumpDistances distances;
            const auto blocked = reader.Read<uint8_t>();
            for (const Dir dir : allDirs) {
                if (blocked >> static_cast<int32_t>(dir) & 1) continue;
                const int32_t distance = reader.Read<int16_t>();
                // 3 and -3 both end on an open cell three steps away, so the sign does not matter
                // to this check.
                if (distance == 0 || !IsEmpty(moved(cell, dir, std::abs(distance))))
                    throw FormatException(format("The jump map is of another grid: {0} steps {1} from {2}",
                                                 distance, dir, cell.ToString()));
                distances.SetDistance(dir, distance);
            }
            // Stored once the whole cell is read, so a throw leaves this cell and the later ones
            // cleared.
            cells_[index(cell)] = distances;
        }
    }
}

void PrecomputeMap::PrintCompare(const JumpDistances& c1, const JumpDistances& c2) {
    const auto open = [](const JumpDistances& cell) { return cell.blockedDirectionBitfield ^ 0xFF; };
    std::string text = format("{0:X2}  {1:X2}\n", open(c1), open(c2));
    constexpr Dir compass[][3] = {{Dir::UpLeft, Dir::Up, Dir::UpRight},
                                  {Dir::Left, Dir::Null, Dir::Right},
                                  {Dir::DownLeft, Dir::Down, Dir::DownRight}};
    for (const auto& row : compass) {
        for (const JumpDistances* const cell : {&c1, &c2}) {
            for (const Dir dir : row) text += (dir == Dir::Null ? "" : toText(cell->GetDistance(dir))) + "\t";
        }
        text += "\n";
    }
    std::fputs(text.c_str(), stdout);
}

} // namespace game::JPSPlus
