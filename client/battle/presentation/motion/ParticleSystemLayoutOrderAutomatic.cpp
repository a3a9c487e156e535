/*
 * Adds its own value to the sorting order of the canvas above and gives the sum to the particles
 * in its tree: 2 over a canvas of 10 gives 12. This happens once, at creation, so the object must
 * already hang below its canvas, and later changes of the canvas's order are not followed.
 */
#include "client/battle/presentation/motion/ParticleSystemLayoutOrderAutomatic.h"

#include "engine/scene/Particles.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"

namespace game {

AUTHORED(ParticleSystemLayoutOrderAutomatic, Component, canvasByOrderInLayoutValue)

void ParticleSystemLayoutOrderAutomatic::onCreate() {
    const SceneObject* const parent = object()->parent();
    const Canvas* const canvas = parent ? Canvas::of(*parent) : nullptr;
    if (!canvas) return;
    for (Particles* const each : object()->allInTree<Particles>(true)) {
        each->sortingOrder = canvasByOrderInLayoutValue + canvas->sortingOrder;
    }
}

} // namespace game
