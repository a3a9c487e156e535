// The straight lines of BattleGrid, and what stands around a cell.
#include <cstdlib>

#include "battle/world/BattleGrid.h"
#include "core/math/ToInteger.h"
#include "data/field/CollisionData.h"

namespace game {
namespace {

// The cells from one to another, of which neighbours touch at a side or at a corner.
class Line {
public:
    Line(const GridPos& s, const GridPos& e)
        : cell(s),
          diagonal{(e.X > s.X) - (e.X < s.X), (e.Y > s.Y) - (e.Y < s.Y)},
          dx_(std::abs(int64_t{e.X} - s.X)),
          dy_(std::abs(int64_t{e.Y} - s.Y)),
          rest_(length() / 2) {}

    GridPos cell;
    const GridPos diagonal; // the step across a corner

    // How many steps lead to the end.
    int64_t length() const { return std::max(dx_, dy_); }

    // Whether the next step goes across a corner. Call it once for each step.
    bool turns() {
        // Adds the shorter side each time and turns when the sum reaches the longer one. From
        // (0,0) to (5,2) the rest starts at 2 and the cells are (1,0), (2,1), (3,1), (4,2), (5,2).
        rest_ += std::min(dx_, dy_);
        if (rest_ < length()) return false;
        rest_ -= length();
        return true;
    }
    void step(bool acrossCorner) {
        // The longer axis advances in each step, the shorter one only across corners. With equal
        // sides each step crosses a corner.
        if (acrossCorner || alongX()) cell.X += diagonal.X;
        if (acrossCorner || !alongX()) cell.Y += diagonal.Y;
    }

    // Between how many steps, the last one excluded, it can be in a grid of that size. For a new line.
    std::pair<int64_t, int64_t> stepsWithin(int32_t width, int32_t height) const {
        const int64_t from = alongX() ? cell.X : cell.Y;
        const int64_t size = alongX() ? width : height;
        // Solved for the longer axis alone, so cells may still lie beside the grid on the other
        // one. With width 10, a line from x -3 to 20 gives steps 3 to 12, which are cells 0 to 9.
        // A line that misses the grid gives an end not above its start.
        const int64_t first = (alongX() ? diagonal.X : diagonal.Y) < 0 ? from - size + 1 : -from;
        return {std::max<int64_t>(first, 0), std::min(first + size, length() + 1)};
    }
    // Goes so many steps at once, at most to the end. For a new line.
    void skip(int64_t steps) {
        // Also protects a line of length 0 from the division below, since 0 is the only step it
        // can have in a grid.
        if (steps == 0) return;
        // The longest line just fits into 64 bits.
        const uint64_t turned = static_cast<uint64_t>(steps) * std::min(dx_, dy_) + rest_;
        // Gives the same state as that many calls of turns and step. Three steps from (0,0)
        // towards (5,2): 3 * 2 + 2 = 8, so one corner, rest 3, cell (3,1).
        const auto corners = static_cast<int64_t>(turned / length());
        rest_ = static_cast<int64_t>(turned % length());
        cell.X = static_cast<int32_t>(cell.X + diagonal.X * (alongX() ? steps : corners));
        cell.Y = static_cast<int32_t>(cell.Y + diagonal.Y * (alongX() ? corners : steps));
    }

private:
    bool alongX() const { return dx_ > dy_; }

    const int64_t dx_;
    const int64_t dy_;
    int64_t rest_;
};

} // namespace

bool BattleGrid::getEndOfMovablePos(const GridPos& s, const GridPos& e, GridPos& collided,
                                    const CellCallback& checkedPosCallback) const {
    const auto report = [&](const GridPos& cell) {
        if (checkedPosCallback) checkedPosCallback(cell);
    };
    // Set before the first check, so that a blocked start still gives s.
    collided = s;
    Line line(s, e);
    for (int64_t i = 0;; ++i) {
        report(line.cell);
        if (!isMovable(line.cell)) return false;
        collided = line.cell;
        // Tested after the cell itself, so the end must be free too, and a line of length 0 checks
        // its one cell.
        if (i == line.length()) return true;

        const bool acrossCorner = line.turns();
        if (acrossCorner) {
            const GridPos beside{line.cell.X + line.diagonal.X, line.cell.Y};
            const GridPos above{line.cell.X, line.cell.Y + line.diagonal.Y};
            report(beside);
            report(above);
            // Without this the line would slip between two blocked cells that touch at a corner.
            // `collided` stays at the cell before the corner.
            if (!isMovable(beside) || !isMovable(above)) return false;
        }
        line.step(acrossCorner);
    }
}

bool BattleGrid::getEndOfMovablePos(const GridPos& s, const GridPos& e) const {
    GridPos collided;
    return getEndOfMovablePos(s, e, collided);
}

Vector3 BattleGrid::getEndOfMovablePos(const Vector3& from, const Vector3& to) const {
    GridPos collided;
    // The result can be ignored: `collided` is set in either case.
    getEndOfMovablePos(convertToGridPos(from), convertToGridPos(to), collided);
    return convertToScreenPos(collided);
}

Vector3 BattleGrid::getCollidingPos(const Vector3& from, const Vector3& target) const {
    GridPos collided;
    const bool free = getEndOfMovablePos(convertToGridPos(from), convertToGridPos(target), collided);
    // A free way keeps the exact target, not the centre of its cell.
    return free ? target : convertToScreenPos(collided);
}

bool BattleGrid::getNearestMovablePosFromImmovable(const GridPos& s, const GridPos& e, GridPos& emptyPos,
                                                   const CellPredicate& movable) const {
    Line line(s, e);
    const std::pair<int64_t, int64_t> all{0, line.length() + 1};
    auto [step, end] =
        staticCollisionGrid_ ? line.stepsWithin(staticCollisionGrid_->w(), staticCollisionGrid_->h()) : all;
    // Jumps over the part before the grid, so a start far outside costs no extra checks.
    if (step < end) line.skip(step);
    for (; step < end; ++step) {
        emptyPos = line.cell;
        if (movable(line.cell.X, line.cell.Y)) return false;
        // Unlike getEndOfMovablePos, this does not look at the cells beside a corner, since it
        // searches for a place and does not walk there.
        line.step(line.turns());
    }
    emptyPos = e;
    return true;
}

bool BattleGrid::getNearestMovablePosFromImmovable(const GridPos& s, const GridPos& e,
                                                   GridPos& emptyPos) const {
    return getNearestMovablePosFromImmovable(s, e, emptyPos,
                                             [this](int32_t x, int32_t y) { return isMovable(x, y); });
}

bool BattleGrid::getNearestMovablePosFromImmovable(const GridPos& pos, GridPos& emptyPos) const {
    emptyPos = pos;
    if (!staticCollisionGrid_ || isMovable(pos)) return false;
    // Turned round, because the line search returns false when it has found a cell.
    return !getNearestMovablePosFromImmovable(
        pos, staticCollisionGrid_->GetCenter(), emptyPos,
        [this](int32_t x, int32_t y) { return isMovable(x, y) && Unclosed(x, y); });
}

Vector3 BattleGrid::getNearestMovablePosFromImmovable(const Vector3& worldPos, const Vector3& heroPos) const {
    GridPos emptyPos;
    // When nothing is free, this leaves the hero's cell in emptyPos.
    getNearestMovablePosFromImmovable(convertToGridPos(worldPos), convertToGridPos(heroPos), emptyPos);
    return convertToScreenPos(emptyPos);
}

Vector3 BattleGrid::getNearestMovablePosFromImmovable(const Vector3& worldPos) const {
    GridPos emptyPos;
    const bool found = getNearestMovablePosFromImmovable(convertToGridPos(worldPos), emptyPos);
    return found ? convertToScreenPos(emptyPos) : worldPos;
}

Vector3 BattleGrid::getSlidedPos(const Vector3& pos, const Vector3& newpos) const {
    const Vector3 step =
        convertToScreenPos(convertToGridPos(newpos)) - convertToScreenPos(convertToGridPos(pos));
    const Vector3 move = newpos - pos;
    // Takes away the part of the move that points into the blocked neighbour. Unrotated, with a
    // step of (1,0,0), a move of (0.4,0,0.3) keeps (0,0,0.3). Within one cell the step is zero and
    // the move stays whole.
    return pos + (move - step * Vector3::Dot(step, move));
}

Vector3 BattleGrid::getSlidedStop(const Vector3& pos) const {
    constexpr GridPos around[] = {{-1, 0}, {0, -1}, {1, 0}, {0, 1}, {-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
    const GridPos cell = convertToGridPos(pos);
    Vector3 best = pos;
    float bestDist = std::numeric_limits<float>::max();
    for (const GridPos& offset : around) {
        const GridPos neighbour{cell.X + offset.X, cell.Y + offset.Y};
        if (!isMovable(neighbour)) continue;
        const Vector3 center = convertToScreenPos(neighbour);
        const float dist = (center - pos).sqrMagnitude();
        // On equal distance the earlier offset wins, so the straight neighbours go before the
        // diagonal ones.
        if (dist >= bestDist) continue;
        best = center;
        bestDist = dist;
    }
    return best;
}

Vector3 BattleGrid::walk(Vector3 pos, const Vector3& dir, float moveDist) const {
    // Half a cell, so that a slice cannot jump straight over a wall one cell thick.
    constexpr float slice = 0.5f;
    const bool axisAligned = std::abs(dir.x) < 0.1f || std::abs(dir.z) < 0.1f;
    // The slices are counted, because a float to which half metres are added stops growing at some size.
    const int32_t slices = std::max(1, toInteger<int32_t>(std::ceil(moveDist / slice)));
    for (int32_t i = 0; i < slices; ++i) {
        const float walked = static_cast<float>(i) * slice;
        // The last slice takes what is left: 1.2 metres become 0.5, 0.5 and 0.2.
        const Vector3 step = dir * (std::min(moveDist, walked + slice) - walked);
        const auto canStep = [&](const Vector3& part) {
            // Parts under a millimetre are refused. They would count as a successful slide without
            // moving the unit, and the sidesteps below would never be tried.
            return part.sqrMagnitude() >= 1e-6f && isMovable(pos + part);
        };
        // `aside` swaps x and z, which turns (0.5,0,0) into (0,0,0.5). This leads sideways only
        // for a direction near an axis; with equal x and z the swap changes nothing.
        const Vector3 alongX{step.x, step.y, 0}, alongZ{0, step.y, step.z}, aside{step.z, step.y, step.x};

        if (isMovable(pos + step)) {
            pos += step;
        } else if (canStep(alongX)) {
            pos += alongX;
        } else if (canStep(alongZ)) {
            pos += alongZ;
        } else if (axisAligned && isMovable(pos + aside)) {
            pos += aside;
        } else if (axisAligned && isMovable(pos - aside)) {
            pos -= aside;
        } else {
            // With no way open, the rest of the distance is lost.
            return pos;
        }
    }
    return pos;
}

void BattleGrid::getGridPosList(std::vector<GridPos>& result, const GridPos& gridPos, float radius) {
    const auto add = [&](int32_t x, int32_t y) { result.push_back({gridPos.X + x, gridPos.Y + y}); };
    result.clear();
    add(0, 0);
    // Ring k holds the 4k cells whose x and y offsets add up to k. A radius of 3 gives rings 1 and
    // 2, so 1 + 4 + 8 = 13 cells.
    const int32_t rings = toInteger<int32_t>(radius) - 1;
    for (int32_t k = 1; k <= rings; ++k) {
        add(k, 0);
        add(-k, 0);
        add(0, k);
        add(0, -k);
        for (int32_t m = 1; m < k; ++m) {
            add(m, k - m);
            add(-m, k - m);
            add(m, m - k);
            add(-m, m - k);
        }
    }
}

} // namespace game
