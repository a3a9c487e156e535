/*
 * Finds a path from the western edge of a drawing to the eastern one and smooths it. The
 * constructor picks an exit in the first and last column, lets a Search find the cheapest chain of
 * free cells between them, and turns these into points in metres. A Search keeps its costs, so
 * each one serves for a single call of find.
 */
#include "client/field/landscape/FieldWay.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <set>

#include "client/field/landscape/Chance.h"

namespace game {

namespace {

// Looks for the cheapest way over free cells: one that keeps away from what is in the way, and likes to wind.
class Search {
public:
    explicit Search(const FieldDrawing& drawing)
        : drawing_(drawing),
          costs_(drawing.width() * drawing.height(), std::numeric_limits<float>::max()),
          before_(costs_.size(), -1) {}

    // The cells from the last one back to the first; empty when there is no way.
    std::vector<int> find(int from, int to) {
        costs_[from] = 0;
        open_.emplace(0, from);
        // The set is sorted by cost, so its first cell cannot be reached more cheaply any more.
        // Once that is the goal, the way is settled; an empty set means that there is none.
        while (!open_.empty() && open_.begin()->second != to) {
            const int cell = open_.begin()->second;
            open_.erase(open_.begin());
            visit(cell);
        }
        std::vector<int> cells;
        if (open_.empty()) return cells;
        for (int cell = to; cell >= 0; cell = before_[cell]) cells.push_back(cell);
        return cells;
    }

private:
    void visit(int cell) {
        const int width = drawing_.width();
        for (const auto& [dx, dz] :
             {std::pair(-1, 0), {1, 0}, {0, -1}, {0, 1}, {-1, -1}, {-1, 1}, {1, -1}, {1, 1}}) {
            // The index may lie outside of the grid here; at gives a blank for such a place, and
            // the next line skips it before the index is used.
            const int x = cell % width + dx, z = cell / width + dz, next = z * width + x;
            if (drawing_.at(x, z) != '0') continue;
            const float length = dx != 0 && dz != 0 ? 1.414f : 1;
            const float wind = drift(static_cast<float>(x) / 6, static_cast<float>(z) / 6, 91);
            // A straight step with 4 of the 16 cells around it blocked and a drift of 0.4 costs 1
            // + 2.25 + 2 = 5.25.
            const float cost =
                costs_[cell] + length * (1 + 9 * drawing_.share(x, z, "T^~HW#AFI", 2) + 5 * wind);
            if (cost >= costs_[next]) continue;
            // The old entry is found by its old cost, so it has to go before that is overwritten.
            // For a cell not reached yet there is nothing to erase.
            open_.erase({costs_[next], next});
            open_.emplace(cost, next);
            costs_[next] = cost;
            before_[next] = cell;
        }
    }

    const FieldDrawing& drawing_;
    std::vector<float> costs_;
    std::vector<int> before_;
    std::set<std::pair<float, int>> open_;
};

// The middle of the free cells in a column; -1 for none.
int exitIn(const FieldDrawing& drawing, int column) {
    std::vector<int> rows;
    for (int z = 0; z < drawing.height(); ++z) {
        if (drawing.at(column, z) == '0') rows.push_back(z);
    }
    // Free rows 3, 4 and 9 give 4: the middle of the list, not of the column.
    return rows.empty() ? -1 : rows[rows.size() / 2];
}

} // namespace

FieldWay::FieldWay(const FieldDrawing& drawing) {
    const int width = drawing.width();
    const int west = exitIn(drawing, 0), east = exitIn(drawing, width - 1);
    if (west < 0 || east < 0) return;
    // The cells come from the goal back, so the points run from east to west.
    for (const int cell : Search(drawing).find(west * width, east * width + width - 1)) {
        points_.emplace_back(static_cast<float>(cell % width) + 0.5f,
                             static_cast<float>(cell / width) + 0.5f);
    }
    for (int round = 0; round < 6; ++round) { // without corners
        for (std::size_t i = 1; i + 1 < points_.size(); ++i) {
            // Both ends stay at the exits. The point before has already moved in this round:
            // heights 0, 0 and 4 make the middle one 1.
            points_[i] = (points_[i - 1] + points_[i] * 2 + points_[i + 1]) / 4;
        }
    }
}

float FieldWay::distance(float x, float z) const {
    // Starting from the square of far caps the result, also when there are no points. What counts
    // is the nearest point, not the line between two.
    float least = far * far;
    for (const Vector2& each : points_) {
        const float dx = x - each.x, dz = z - each.y;
        least = std::min(least, dx * dx + dz * dz);
    }
    return std::sqrt(least);
}

} // namespace game
