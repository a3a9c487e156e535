/*
 * Runs an effect for its lifetime and then returns it to the pool. startEffect starts the
 * countdown, which runs in scaled time, and stopEffect hands the object back.
 */
#include "client/battle/presentation/pools/PoolingEffect.h"

#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Particles.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PoolingEffect, Component, lifeTime)

void PoolingEffect::startEffect() {
    if (auto* const particles = object()->get<Particles>()) particles->play();
    if (lifeTime > 0) start(complete()); // it ends early when the object goes back
    // Resets the speed that an earlier user may have left.
    setTimeScale(1);
}

Routine PoolingEffect::complete() {
    for (float elapsed = 0; elapsed < lifeTime;) {
        // At scale 2, a lifetime of 2 seconds ends after 1; at 0 the countdown stands still.
        elapsed += FrameLoop::deltaTime() * timeScale_;
        co_await nextFrame();
    }
    if (auto* const particles = object()->get<Particles>()) {
        particles->stop();
        particles->clear();
    }
    stopEffect();
}

void PoolingEffect::stopEffect() {
    BattleResourcePool::poolResource(object());
}

void PoolingEffect::setTimeScale(float scale) {
    timeScale_ = scale;
    for (Particles* const each : object()->allInTree<Particles>()) each->speed = scale;
}
void PoolingEffect::changeTimeScale(float timeScale) {
    // Goes over a copy, so the list may change meanwhile.
    for (PoolingEffect* const each : std::vector(PoolingEffects)) {
        if (each) each->setTimeScale(timeScale);
    }
}

} // namespace game
