/*
 * Pulls a scroll view sideways to one of several stops. Letting go of a drag picks the nearest
 * stop and the page messages pick a neighbour; both go through moveTo, after which onFrame covers
 * a part of the remaining way each frame. The motion ends when its steps get tiny or a new drag
 * begins.
 */
#include "client/ui/lists/SmartGrid_Magnetic.h"

#include <algorithm>
#include <cmath>

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SmartGrid_Magnetic, Component, mageticPower, moveTime, targetValues)

void SmartGrid_Magnetic::moveTo(int32_t page) {
    targetNum_ = page;
    moving_ = true;
}

void SmartGrid_Magnetic::prevPageMove() {
    if (targetNum_ > 0) moveTo(targetNum_ - 1);
}
void SmartGrid_Magnetic::nextPageMove() {
    if (targetNum_ + 1 < static_cast<int32_t>(targetValues.size())) moveTo(targetNum_ + 1);
}

void SmartGrid_Magnetic::onMessage(std::string_view name, const std::any&) {
    if (name == "prevPageMove") prevPageMove();
    if (name == "nextPageMove") nextPageMove();
}

void SmartGrid_Magnetic::onDragEnd(PointerEvent&) {
    moving_ = false;
    if (!scroll() || targetValues.empty()) return;
    const float x = scroll()->normalizedPosition().x;
    if (x <= 0 || x >= 1) { // there it comes to rest by itself
        targetNum_ = x <= 0 ? 0 : static_cast<int32_t>(targetValues.size()) - 1;
        return;
    }
    const auto nearest =
        std::ranges::min_element(targetValues, {}, [x](float target) { return std::abs(target - x); });
    moveTo(static_cast<int32_t>(nearest - targetValues.begin()));
}

// Comes nearer by a thousand small steps a second, each by a thousandth of the strength.
static float SpringLerp(float from, float to, float strength, float deltaTime) {
    // With a strength of 0.1 and a time of 1 a step is 0.0001, and 0.9999 to the power of 1000
    // leaves about 0.905 of the way: from 0 towards 1 the result is about 0.095.
    const float step = std::clamp(strength * 0.001f, 0.0f, 1.0f);
    const float left = std::pow(1 - step, std::nearbyint(std::min(deltaTime, 1.0f) * 1000));
    return to + (from - to) * left;
}

void SmartGrid_Magnetic::onFrame() {
    ScrollView* view = scroll();
    if (!view || !moving_) return;
    const Vector2 at = view->normalizedPosition();
    const float to =
        SpringLerp(std::clamp(at.x, 0.0f, 1.0f), targetValues[targetNum_], mageticPower, moveTime);
    // At the default strength this happens about 0.001 before the target.
    if (std::abs(at.x - to) < 0.0001f) moving_ = false;
    view->stop();
    view->setNormalizedPosition({to, at.y});
}

} // namespace game
