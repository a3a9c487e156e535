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

void SmartGrid_Magnetic::onFrame() {
    ScrollView* view = scroll();
    if (!view || !moving_) return;
    const Vector2 at = view->normalizedPosition();
    const float from = std::clamp(at.x, 0.0f, 1.0f);
    // A thousand small steps a second, each by a thousandth of the power.
    const float step = std::clamp(mageticPower * 0.001f, 0.0f, 1.0f);
    const float left = std::pow(1 - step, std::nearbyint(std::min(moveTime, 1.0f) * 1000));
    const float to = targetValues[targetNum_] + (from - targetValues[targetNum_]) * left;
    if (std::abs(at.x - to) < 0.0001f) moving_ = false;
    view->stop();
    view->setNormalizedPosition({to, at.y});
}

} // namespace game
