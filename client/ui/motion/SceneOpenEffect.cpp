/*
 * Puts only the effect's direct children at its origin; deeper ones keep their places below them.
 */
#include "client/ui/motion/SceneOpenEffect.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SceneOpenEffect, Component, effect, autoPlay)

void SceneOpenEffect::Play(StateType) {
    effect->setActive(true);
    for (SceneObject* part : effect->children()) part->setLocalPosition({});
}

} // namespace game
