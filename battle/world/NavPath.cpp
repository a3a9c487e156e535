/*
 * Turns a route through the world into a short list of way points and walks a position along it.
 * The path keeps no progress of its own: position and index belong to the walker, who starts again
 * at index 0 after a new build.
 */
#include "battle/world/NavPath.h"

#include "battle/actions/MoveByPadAction.h"
#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "core/containers/ContainerExtention.h"
#include "core/math/PlaneGeometry.h"
#include "sync/ISynchronizer.h"

namespace game {

bool NavPath::build(const BattleWorld& world, const Vector3& spos, const Vector3& tarpos) {
    paths.clear();
    const bool found = world.buildPath3(spos, {tarpos.x, spos.y, tarpos.z}, paths, true, {}, true);
    // A longer way is cut to its first five points while the result stays true, so arriving at the
    // last one need not mean reaching the target.
    if (paths.size() > MaxPathNodeCount) paths.resize(MaxPathNodeCount);
    return found;
}

NavPath NavPath::buildPath(const BattleWorld& world, const Vector3& spos, const Vector3& tarpos) {
    NavPath path;
    path.build(world, spos, tarpos);
    return path;
}

void NavPath::SetFrom(const NavPath* src) {
    if (src) {
        paths = src->paths;
    } else {
        clear();
    }
}

void NavPath::setAround(const Vector3& curpos, const Monster& monster, float range) {
    paths = {curpos, MathHelper::getRandomPointOnCircle(monster.getPos(), range)};
}

Vector3 NavPath::target() const {
    return ContainerExtention::Last(paths);
}

Vector3 NavPath::move(float moveDist, Vector3 curPos, int32_t& curIdxInPath, const BattleWorld& world) const {
    constexpr float longestWalk = 100'000;                  // walls can hold up a longer one for good
    if (!(moveDist > 0) || curIdxInPath < 0) return curPos; // not a number: nobody arrives
    moveDist = std::min(moveDist, longestWalk);
    while (!isArrived(curIdxInPath)) {
        const Vector3 way = paths[curIdxInPath] - curPos;
        const float dist = way.magnitude();
        // So near counts as reached, which also keeps the division below from a length of zero.
        if (dist < 0.01f) {
            ++curIdxInPath;
            continue;
        }
        const float step = std::min(moveDist, dist);
        curPos = MoveByPadAction::move(step, curPos, way / dist, world);
        // The whole step is charged even if a wall held the walker up, so the loop ends. With 1 m
        // to walk and a point 0.4 m off, 0.6 m is left for the next.
        moveDist -= step;
        if (moveDist <= 0) break;
    }
    return curPos;
}

void NavPath::sync(ISynchronizer& s) {
    s.sync("paths", paths);
}

} // namespace game
