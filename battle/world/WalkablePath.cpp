#include "battle/world/WalkablePath.h"

#include <utility>

#include "battle/world/BattleWorld.h"
#include "core/math/PlaneGeometry.h"

namespace game {

using MathHelper::CalcDist2D;

static bool isHeldUp(const NavPath& path, const BattleWorld& world, Vector3 at) {
    constexpr float step = 0.15f, patience = 0.3f; // metres of a frame, and of all detours
    float metres = patience;
    for (Vector3 last = at; const Vector3& each : path.paths)
        metres += CalcDist2D(std::exchange(last, each), each);
    for (int32_t next = 0; metres > 0 && !path.isArrived(next); metres -= step)
        at = path.move(step, at, next, world);
    return metres <= 0;
}

// Leads from the middle of one cell to the middle of the next, with nothing in the way between them.
NavPath walkablePath(const BattleWorld& world, const Vector3& from, const Vector3& to) {
    NavPath path = NavPath::buildPath(world, from, to);
    if (path.isNull() || !isHeldUp(path, world, from)) return path;
    const auto middle = [&](const Vector3& pos) {
        return world.convertToScreenPos(world.convertToGridPos(pos));
    };
    auto& points = path.paths;
    points.insert(points.end() - 1, middle(points.back()));
    points.insert(points.begin(), middle(from));
    if (points.size() > NavPath::MaxPathNodeCount) points.resize(NavPath::MaxPathNodeCount);
    return path;
}

} // namespace game
