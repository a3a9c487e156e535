/*
 * Turns the game clock into the battle's scaled steps, once per update.
 */
#include "battle/simulation/TimeFrameController.h"

#include "core/math/ToInteger.h"
#include "core/time/GameTime.h"

namespace game {

void TimeFrameController::start() {
    elapsed_ = 0;
    lastTick_ = startTick_;
}

void TimeFrameController::update(float timeScaleAdd, bool paused) {
    const int64_t now = GameTime::GetGameTick();
    const int64_t delta = paused || now < lastTick_ ? 0 : now - lastTick_;
    // Moves on even while paused, so that the pause is not caught up afterwards.
    lastTick_ = now;

    const float scale = timeScale_ * timeScaleAdd;
    const float seconds = GameTime::ticksToSec(delta);
    // At scale 1 the ticks stay integers, as a float would round large ones.
    deltaTick_ = scale == 1 ? delta : toInteger<int64_t>(static_cast<float>(delta) * scale);
    deltaTime_ = scale == 1 ? seconds : scale * seconds;
    elapsed_ += deltaTick_;
}

bool TimeFrameController::isStarted() const {
    return GameTime::GetGameTick() >= startTick_;
}

} // namespace game
