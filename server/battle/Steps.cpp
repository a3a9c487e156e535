#include "server/battle/Steps.h"

#include <algorithm>
#include <utility>

#include "battle/monsters/Monster.h"
#include "battle/states/MonsterState.h"
#include "core/math/PlaneGeometry.h"
#include "engine/loop/FrameLoop.h"

namespace game {

bool Steps::allow(const Monster& unit, const Vector3& place) {
    constexpr double secondsHeldUp = 4, metresBeside = 5;
    const bool isBound =
        std::ranges::any_of(unit.getAllState(), [](const auto& state) { return state->stopMove(); });
    const double speed = isBound ? 0.0 : double{unit.getMoveSpeed()}, now = FrameLoop::time();
    const double passed = now - std::exchange(at_, now);
    metres_ = std::max(0.0, metres_ - passed * speed / 2);
    const double more = MathHelper::CalcDist2D(unit.getPos(), place);
    if (metres_ + more > metresBeside + secondsHeldUp * speed) return false;
    metres_ += more;
    return true;
}

} // namespace game
