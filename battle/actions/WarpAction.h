#pragma once

#include "battle/actions/ActionState.h"
#include "core/math/Vector3.h"

namespace game {

// A unit is carried to a place, through walls.
class WarpAction final : public ActionState {
public:
    using ActionState::ActionState;
    const char* Name() const override { return "WarpAction"; }

    // Takes the unit to `tarPos`, where it is after `duration` seconds. Speed is in metres per second: 0
    // takes the whole time for the way, and below 0 the unit jumps at the end.
    void start(float duration, const Vector3& tarPos, float speed);
    void stop() { DoStop(); }
    const Vector3& targetPos() const { return warpTarPos_; } // of the latest

private:
    bool OnUpdate(float deltaTime) override;
    void doSync(ISynchronizer& s) override;

    Vector3 warpTarPos_;
    float warpDuration_ = 0;
    float warpElapsed_ = 0;
    float warpMoveSpeed_ = 0;
};

} // namespace game
