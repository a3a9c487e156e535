/*
 * Lets a second bar shrink to a slider's share by exponential decay, whose pace does not depend on
 * the frame rate.
 */
#include "client/ui/sliders/LateFill.h"

#include <cmath>

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LateFill, Component, optional(slider), late, speed)

void LateFill::onFrame() {
    if (!slider) slider = object()->get<Slider>();
    if (!slider || !late) return;
    const float share = slider->share();
    const float rest = (share_ - share) * std::exp(-speed * FrameLoop::deltaTime());
    // A share that grew, or the -1 after enabling, makes the rest negative, so the bar jumps there
    // at once.
    share_ = rest > 0.005f ? share + rest : share;
    if (late->anchorMax.x != share_) late->setAnchors({0, 0}, {share_, 1});
}

} // namespace game
