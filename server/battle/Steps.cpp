#include "server/battle/Steps.h"

#include <algorithm>
#include <limits>
#include <utility>
#include <vector>

#include "battle/monsters/Monster.h"
#include "battle/states/MonsterState.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/WayOut.h"
#include "core/math/PlaneGeometry.h"
#include "engine/loop/FrameLoop.h"

namespace game {

using MathHelper::CalcDist2D;

// How far one walks there, round what stands between. Infinite where no way leads.
static double wayTo(const BattleWorld& world, const Vector3& start, const Vector3& place) {
    constexpr double none = std::numeric_limits<double>::infinity();
    constexpr float near = 1, inWall = 0.8f; // metres, the second one from the middle of a free cell
    const double straight = CalcDist2D(start, place);
    if (straight < 0.001) return straight; // also in a wall, where a dash may end
    const Vector3 from = wayOut(world, start), to = wayOut(world, place);
    if (!world.isMovable(from)) return straight;
    if (!world.isMovable(to) || CalcDist2D(place, to) > inWall) return none;
    const Vector3 step{to.x - from.x, 0, to.z - from.z};
    if (CalcDist2D(world.walk(from, step.GetNormalized(), step.magnitude()), to) < near) return straight;
    std::vector<Vector3> way;
    if (!world.buildPath3(from, to, way, true)) return none;
    double metres = 0;
    Vector3 last = from;
    for (const Vector3& each : way) metres += CalcDist2D(std::exchange(last, each), each);
    return std::max(metres, straight);
}

bool Steps::allow(const Monster& unit, const Vector3& place, double heldUp) {
    constexpr double secondsHeldUp = 4, secondsOfBurst = 0.5, metresBeside = 5, farthest = 12;
    const bool isBound =
        std::ranges::any_of(unit.getAllState(), [](const auto& state) { return state->stopMove(); });
    const double speed = isBound ? 0.0 : double{unit.getMoveSpeed()}, now = FrameLoop::time();
    const double passed = now - std::exchange(at_, now), recovered = passed * speed / 2;
    metres_ = std::max(0.0, metres_ - recovered);
    // After a long silence he is hardly further than he could walk, and a horse carries nobody out of sight.
    const double way = std::min(std::min(heldUp, secondsHeldUp) * speed, farthest);
    held_ = std::max({held_ - recovered, way - metresBeside, std::min(way, secondsHeldUp / 2 * speed)});
    burst_ *= std::max(0.0, 1 - passed / secondsOfBurst);
    const double atOnce = metresBeside + held_, most = atOnce - metres_,
                 away = CalcDist2D(unit.getPos(), place);
    if (away > most) return false; // and a search for the way would take long
    // On a slow line a player who often turns is far from where the server has him, but not from where his
    // client was last. The shorter distance counts.
    const double walked = CalcDist2D(last_, place), burst = burst_ + std::min(away, walked);
    if (burst > atOnce) return false;
    const double more = wayTo(unit.world, unit.getPos(), place);
    if (more > most) return false;
    if (walked > passed * speed * 1.1) metres_ += more;
    burst_ = burst;
    last_ = place;
    return true;
}

} // namespace game
