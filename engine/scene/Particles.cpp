/*
 * Holds no single particle: the clock time_, the end of births end_ and the mark cleared_ are the
 * whole state, and which particles are there follows from them by arithmetic. play, stop, clear
 * and setTime only set these numbers, and onFrame moves the clock on. living turns them into a
 * range of birth numbers.
 */
#include "engine/scene/Particles.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Particles, Renderer, duration, life, delay, loop, emits, playOnEnable, destroyAtEnd, speed, rate,
         maxCount, startSize, startSize3D, startSpeed, startColor, endColor, shapeEnabled, shape, shapeSize,
         optional(shapeRenderer))

template <class Action>
static void forAll(Particles& particles, bool withChildren, const Action& action) {
    if (!withChildren) return action(particles);
    for (Particles* each : particles.object()->allInTree<Particles>(true)) action(*each);
}

void Particles::play(bool withChildren) {
    forAll(*this, withChildren, [](Particles& each) {
        if (each.playing()) return;
        each.time_ = 0;
        each.cleared_ = -1;
        each.end_ = each.loop ? std::numeric_limits<double>::infinity() : each.delay + each.duration;
    });
}
void Particles::stop(bool withChildren) {
    // The earlier of clock and end, so stopping at 9 one that ended at 7 leaves it at 7.
    forAll(*this, withChildren, [](Particles& each) { each.end_ = each.lastBirth(); });
}
void Particles::clear(bool withChildren) {
    forAll(*this, withChildren, [](Particles& each) { each.cleared_ = each.time_; });
}
void Particles::setTime(float seconds, bool withChildren) {
    forAll(*this, withChildren, [seconds](Particles& each) { each.time_ = seconds; });
}

bool Particles::lives() const {
    if (!running()) return false;
    return playing() || (lastBirth() > cleared_ && time_ < lastBirth() + life);
}
bool Particles::alive(bool withChildren) const {
    if (!withChildren) return lives();
    return std::ranges::any_of(object()->allInTree<Particles>(true), &Particles::lives);
}

// The pace at which particles come: those that always come are never more than they may be, so they come more
// slowly.
double Particles::pace() const {
    // Rate 300 and life 5 would keep 1500 there; with maxCount 1000 the pace falls to 200.
    const bool crowded = loop && rate * life > static_cast<float>(maxCount);
    return crowded ? maxCount / life : rate;
}

Particles::Living Particles::living() const {
    if (!lives() || !emits || !(pace() > 0)) return {};
    // How many were born before a time. Looping at pace 10, life 5, no delay and time 7, the range
    // is 20 to 70.
    const auto bornUntil = [this](double time) { return std::max(0.0, (time - delay) * pace()); };
    const double first = std::max(bornUntil(time_ - life), bornUntil(cleared_));
    double end = std::ceil(bornUntil(lastBirth()));
    // Without loop maxCount limits all births since the start, not those there at once.
    if (!loop) end = std::min(end, static_cast<double>(maxCount));
    return {static_cast<int64_t>(std::ceil(first)), static_cast<int64_t>(std::max(end, std::ceil(first)))};
}

void Particles::onEnable() {
    // Both go back to 0, else play could take it for still playing and return early.
    time_ = end_ = 0;
    if (playOnEnable) play(false);
}
void Particles::onFrame() {
    time_ += FrameLoop::deltaTime() * speed;
    const bool played = end_ > 0;
    if (destroyAtEnd && played && !lives() && !alive()) object()->destroy();
}

} // namespace game
