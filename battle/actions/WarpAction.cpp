/*
 * Carries a unit straight to a position within a fixed time. The elapsed time alone ends the warp:
 * a unit that arrives early waits there, and one still on its way is put on the target.
 */
#include "battle/actions/WarpAction.h"

#include "battle/monsters/Monster.h"
#include "core/math/PlaneGeometry.h"
#include "sync/ISynchronizer.h"

namespace game {

void WarpAction::start(float duration, const Vector3& tarPos, float speed) {
    // At speed 0, a distance of 10 metres on the ground in 2 seconds gives 5 metres per second.
    warpMoveSpeed_ = speed == 0 ? MathHelper::CalcDist2D(body_.getPos(), tarPos) / duration : speed;
    warpElapsed_ = 0;
    warpDuration_ = duration;
    warpTarPos_ = tarPos;
    DoStart();
}

bool WarpAction::OnUpdate(float deltaTime) {
    warpElapsed_ += deltaTime;
    const bool goesOn = warpElapsed_ < warpDuration_;
    if (!goesOn) {
        body_.setPos(warpTarPos_);
    } else if (warpMoveSpeed_ > 0) {
        const Vector3 way = warpTarPos_ - body_.getPos();
        const float reach = warpMoveSpeed_ * deltaTime;
        // The last step is cut to the target, so the unit cannot overshoot it and swing back.
        body_.setPos(way.magnitude() <= reach ? warpTarPos_ : body_.getPos() + way.GetNormalized() * reach);
    }
    return goesOn;
}

void WarpAction::doSync(ISynchronizer& s) {
    s.sync("warpTarPos", warpTarPos_);
    s.sync("warpDuration", warpDuration_);
    s.sync("warpElapsed", warpElapsed_);
    s.sync("warpMoveSpeed", warpMoveSpeed_);
}

} // namespace game
