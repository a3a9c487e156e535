/*
 * Starts clip on enabling and queues idleclip behind it, on an Animation that is looked up until
 * found and then kept; without one, both handlers do nothing.
 */
#include "client/battle/presentation/character/AnimationController.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AnimationController, Component, optional(ani), clip, wrapMode, fadeTime, idleclip, idleFadeTime)

void AnimationController::onEnable() {
    if (!ani) ani = object()->getInParents<Animation>();
    if (!ani) return;
    ani->play(clip, wrapMode, fadeTime);
    if (!idleclip.empty()) ani->queue(idleclip, WrapMode::Loop, idleFadeTime);
}

void AnimationController::onDisable() {
    if (ani) ani->stop(clip);
}

} // namespace game
