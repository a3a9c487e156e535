#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/ids/GridPos.h"
#include "data/field/CollisionData.h"
#include "data/paths/JumpDistances.h"

namespace game {
class BinaryReader;
}

namespace game::JPSPlus {

// The jump distances of all cells of a field, which PathFinder searches. They are computed when the field is
// made, and loaded by the game. From then on all threads may read them.
class PrecomputeMap {
public:
    // Over a grid that keeps its walls. No cell has distances yet, so no path leads anywhere.
    explicit PrecomputeMap(std::shared_ptr<const CollisionData> grid);

    void CalculateMap();

    // The field's map file. It does not tell its grid: load it over the one for which it was computed. A file
    // that ends early or leads out of the grid or into a wall throws, and the cells from there on have no
    // distances.
    std::vector<uint8_t> SaveMap() const;
    void LoadMap(BinaryReader& reader);

    // Prints two cells side by side, for whoever looks for a difference: the directions that are open, as
    // bits, and the distances in them as on a compass.
    static void PrintCompare(const JumpDistances& c1, const JumpDistances& c2);

    int32_t width() const { return width_; }
    int32_t height() const { return height_; }
    bool contains(GridPos cell) const {
        return 0 <= cell.X && cell.X < width_ && 0 <= cell.Y && cell.Y < height_;
    }
    // Of a cell in the grid.
    const JumpDistances& operator[](GridPos cell) const { return cells_[index(cell)]; }

private:
    class Calculation;

    std::size_t index(GridPos cell) const { return static_cast<std::size_t>(cell.Y) * width_ + cell.X; }
    bool IsEmpty(GridPos cell) const { return grid_->isMovable(cell.X, cell.Y); }

    std::shared_ptr<const CollisionData> grid_;
    int32_t width_;
    int32_t height_;
    std::vector<JumpDistances> cells_; // row by row
};

} // namespace game::JPSPlus
