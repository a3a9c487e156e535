/*
 * Lays copies of a marker at equal steps along a path of corners and reveals them in turn. The
 * marks are built once, hidden, and kept while the object is switched off, so switching it on
 * again only replays the reveal. Changed path points or distance take effect after another
 * buildPath().
 */
#include "client/battle/view/indicators/DirectionIndicator.h"

#include "engine/scene/Particles.h"
#include "engine/templates/Authored.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(DirectionIndicator, Component, optional(markerTemplate), distance, pathPoints)

void DirectionIndicator::onDisable() {
    drawroutine_.stop();
    for (const auto& each : indicators_) {
        if (each) each->setActive(false);
    }
}

void DirectionIndicator::drawPaths() {
    // A distance of 0 or less would keep the loop in buildPath from ever passing the end of a leg.
    if (pathPoints.empty() || distance <= 0 || !markerTemplate) return;
    if (indicators_.empty()) buildPath();
    // Stops an earlier run, so that two never reveal marks at once.
    drawroutine_.stop();
    drawroutine_ = start(showOneByOne());
}

Routine DirectionIndicator::showOneByOne() {
    for (std::size_t i = 0; i < indicators_.size(); ++i) {
        if (indicators_[i]) indicators_[i]->setActive(true);
        co_await seconds(0.2f);
    }
}

void DirectionIndicator::buildPath() {
    clearPaths();
    const Vector3 origin = object()->position();
    Vector3 from = origin;
    float next = distance; // from there to the next mark
    for (const Vector3& point : pathPoints) {
        const Vector3 way = origin + point - from;
        const float length = way.magnitude();
        // With distance 2 and two legs of 3, the first leg gets a mark at 2 and leaves next = 4 -
        // 3 = 1, so the second has marks at 1 and 3, which are 4 and 6 along the path. A leg of no
        // length is skipped, which also avoids dividing by zero.
        for (; length > 0 && next <= length; next += distance) addMarker(from + way * (next / length), way);
        next -= length; // the marks keep their distance around corners
        from = origin + point;
    }
}

void DirectionIndicator::addMarker(const Vector3& place, const Vector3& direction) {
    SceneObject* const marker = Templates::copy(*markerTemplate, object());
    marker->setActive(false);
    marker->setPosition(place);
    marker->setRotation(Quaternion::LookRotation(direction));
    marker->setLocalScale(Vector3::one);
    indicators_.emplace_back(marker);
}

void DirectionIndicator::clearPaths() {
    for (const auto& each : std::exchange(indicators_, {})) {
        if (each) each->destroyNow();
    }
}

void DirectionIndicator::showParticles(float time) {
    for (const auto& each : indicators_) {
        if (auto* const particles = each ? each->getInTree<Particles>(true) : nullptr)
            particles->setTime(time);
    }
}

} // namespace game
