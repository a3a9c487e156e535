/*
 * Uses TimeToLive itself as the countdown, so the field holds what is left; at 0 the object goes
 * in its first frame.
 */
#include "client/battle/presentation/motion/SelfDestruction.h"

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SelfDestruction, Component, TimeToLive)

void SelfDestruction::onFrame() {
    if ((TimeToLive -= FrameLoop::deltaTime()) <= 0) object()->destroy();
}

} // namespace game
