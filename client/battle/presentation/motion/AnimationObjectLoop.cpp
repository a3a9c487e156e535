/*
 * Counts down a random time each frame and, when it has run out, draws by chance which of three
 * clips comes next. The first countdown starts at zero, so the first choice follows soon after the
 * start.
 */
#include "client/battle/presentation/motion/AnimationObjectLoop.h"

#include "core/random/MersenneTwister.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AnimationObjectLoop, Component, objA, RunRate_2, RunRate_3, RandomInterval_Min, RandomInterval_Max)

void AnimationObjectLoop::onFrame() {
    if ((timeCheck_ -= FrameLoop::deltaTime()) < 0) makeRandom();
}

void AnimationObjectLoop::makeRandom() {
    MersenneTwister& random = MersenneTwister::instance;
    const float chance = random.NextFloat() * 100;
    timeCheck_ = random.Next(RandomInterval_Min, RandomInterval_Max);
    // With the rates 30 and 20, a chance of 50 or more gives "Idle", 20 up to 50 gives "Idle02",
    // and less than 20 gives "Idle03".
    playAnimation(chance >= RunRate_2 + RunRate_3 ? 1 : chance >= RunRate_3 ? 2 : 3);
}

void AnimationObjectLoop::playAnimation(int32_t p) {
    constexpr float blend = 0.3f; // seconds
    Animation* const ani = objA ? objA->get<Animation>() : nullptr;
    if (!ani || p < 1 || p > 3) return;
    if (p == 1) {
        ani->play("Idle", WrapMode::Loop, blend);
    } else {
        ani->play(p == 2 ? "Idle02" : "Idle03", WrapMode::Once, blend);
        // The other clips run only once, so "Idle" is queued behind them to keep the figure moving
        // until the next choice.
        ani->queue("Idle", WrapMode::Loop, blend);
    }
}

} // namespace game
