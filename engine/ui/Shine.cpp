/*
 * Turns the game time since play() into the place of a band: at 2 seconds a run, 3 seconds give
 * 0.5 looped, else 1.
 */
#include "engine/ui/Shine.h"

#include <cmath>

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Shine, Component, width, softness, brightness, gloss, seconds, loop)

void Shine::play() {
    begin_ = FrameLoop::time();
}

float Shine::place() const {
    const double runs = seconds > 0 ? (FrameLoop::time() - begin_) / seconds : 1;
    return static_cast<float>(loop ? runs - std::floor(runs) : std::min(runs, 1.0));
}

} // namespace game
