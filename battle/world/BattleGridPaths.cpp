// The walking paths of BattleGrid.
#include <cstdlib>

#include "battle/world/BattleGrid.h"
#include "core/log/Logger.h"
#include "core/math/PlaneGeometry.h"
#include "core/pools/ListPooled.h"
#include "data/field/FieldData.h"
#include "data/paths/PathFinder.h"

namespace game {

bool BattleGrid::buildPath3(const Vector3& start, const Vector3& target, std::vector<Vector3>& result,
                            bool beautified, const PathCallback& debugCallback, bool failedLog) const {
    if (!staticCollisionGrid_ || !pathFinder3_) {
        // With nothing to search on, the way is one straight leg to the target.
        result.assign(1, target);
        return true;
    }
    const GridPos s = convertToGridPos(start), g = convertToGridPos(target);
    ListPooled<GridPos> pooled;
    std::vector<GridPos>& nodes = *pooled;
    if (!findPath(s, g, nodes)) {
        if (failedLog) Logger::Log(format("findPath failed {0}:{1}-{2}", fieldData.id, s, g));
        return false;
    }

    // Cleared only now, so that a failed search leaves the caller's old path as it was.
    result.clear();
    if (debugCallback) debugCallback(nodes, DebugPathType::Normal);
    buildOptimalPath(s, g, nodes, debugCallback);
    if (beautified) {
        beautifyNodes(target, nodes, result);
    } else {
        for (const GridPos& node : nodes) result.push_back(convertToScreenPos(node));
        result.push_back(target);
    }
    if (debugCallback) {
        // The search no longer needs the nodes, so the list serves to turn the final points back
        // into cells.
        nodes.clear();
        for (const Vector3& point : result) nodes.push_back(convertToGridPos(point));
        debugCallback(nodes, DebugPathType::Beautified);
    }
    return true;
}

// When s itself is shut in, the path begins at one of its neighbours.
bool BattleGrid::findPath(const GridPos& s, const GridPos& g, std::vector<GridPos>& nodes) const {
    if (pathFinder3_->GetPath(s, g, nodes, true)) return true;
    for (const GridPos& offset : {GridPos{1, 0}, GridPos{-1, 0}, GridPos{0, 1}, GridPos{0, -1}}) {
        const GridPos neighbour{s.X + offset.X, s.Y + offset.Y};
        // The first neighbour with a path wins, even if another would give a shorter one. One that
        // is the goal itself is passed over.
        if (neighbour != g && pathFinder3_->GetPath(neighbour, g, nodes, true)) return true;
    }
    return false;
}

float BattleGrid::calcPathDist(const GridPos& s, const GridPos& e, const std::vector<GridPos>& nodes) {
    float dist = 0;
    // The legs from s to the first node and from the last node to e count too, so an empty list
    // gives the direct distance.
    GridPos last = s;
    for (const GridPos& node : nodes) {
        dist += MathHelper::CalcGridDist2D(last, node);
        last = node;
    }
    return dist + MathHelper::CalcGridDist2D(last, e);
}

bool BattleGrid::checkPathDirection(const GridPos& s, const GridPos& e, const std::vector<GridPos>& nodes) {
    const GridPos dir = GridPos::GetNormalizedDir(s, e);
    for (std::size_t i = 1; i < nodes.size(); ++i) {
        const GridPos step = GridPos::GetNormalizedDir(nodes[i - 1], nodes[i]);
        // A negative product means a step against the direction to e. Where that direction is 0 on
        // an axis, steps either way along it pass.
        if (step.X * dir.X < 0 || step.Y * dir.Y < 0) return false;
    }
    return true;
}

void BattleGrid::buildOptimalPath(const GridPos& s, const GridPos& e, std::vector<GridPos>& nodes,
                                  const PathCallback& debugCallback) const {
    const int32_t dx = std::abs(e.X - s.X), dy = std::abs(e.Y - s.Y);
    float best = calcPathDist(s, e, nodes);
    // Good enough to keep: for 3 cells across and 4 up, a path of at most 7 that never turns back.
    if (best <= static_cast<float>(dx + dy) && checkPathDirection(s, e, nodes)) return;

    // Straight ahead as far as possible, and only then around the walls.
    const GridPos dir = GridPos::GetNormalizedDir(s, e);
    ListPooled<GridPos> other;
    const auto tryAlong = [&](const GridPos& step, int32_t count) {
        if (step == GridPos::Zero) return;
        GridPos corner = s;
        // Goes at most count - 1 cells, so 3 for a distance of 4, and stops in front of the first
        // blocked one.
        for (int32_t j = 1; j < count && isMovable(corner.X + step.X, corner.Y + step.Y); ++j) {
            corner = {corner.X + step.X, corner.Y + step.Y};
        }
        if (!pathFinder3_->GetPath(corner, e, *other, true)) return;
        if (debugCallback) debugCallback(*other, DebugPathType::MakingOptimal);
        // Measured from s, so that the straight leg to the corner counts as well.
        const float dist = calcPathDist(s, e, *other);
        if (dist >= best) return;
        best = dist;
        // The search began at the corner, so s has to be put in front.
        nodes.assign(1, s);
        nodes.insert(nodes.end(), other->begin(), other->end());
    };
    tryAlong({dir.X, 0}, dx);
    // Has to beat the better of the old path and the first try, because `best` is shared.
    tryAlong({0, dir.Y}, dy);
}

void BattleGrid::beautifyNodes(const Vector3& target, std::vector<GridPos>& nodes,
                               std::vector<Vector3>& result) const {
    if (!nodes.empty()) {
        // The target's cell joins the caller's list, so that the last leg is tested like the
        // others.
        nodes.push_back(convertToGridPos(target));
        GridPos anchor = nodes.front(), last = anchor;
        for (std::size_t i = 1; i < nodes.size(); ++i) {
            // Keeps a node only when the straight line from the anchor past it is blocked. For A,
            // B, C, T with A to C blocked and B to T free, the result is B and the target. The
            // start is normally left out.
            if (!getEndOfMovablePos(anchor, nodes[i])) {
                result.push_back(convertToScreenPos(last));
                anchor = last;
            }
            last = nodes[i];
        }
    }
    // The exact target, not its cell's centre; the only point when there are no nodes.
    result.push_back(target);
}

std::span<const int16_t> BattleGrid::getStaticDistances(int32_t x, int32_t y) const {
    // Empty without a path finder, so check the size before reading a direction.
    return pathFinder3_ ? std::span<const int16_t>(pathFinder3_->getDistances(x, y))
                        : std::span<const int16_t>();
}

} // namespace game
