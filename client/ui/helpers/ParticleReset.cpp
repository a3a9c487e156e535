/*
 * Restarts or stops the particles in an object's tree, and with includeInActive also switches the
 * objects that carry them.
 */
#include "client/ui/helpers/ParticleReset.h"

#include "engine/scene/Particles.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ParticleReset, Component, resetOnAwake, includeInActive)

void ParticleReset::Reset() {
    for (Particles* particles : object()->allInTree<Particles>(includeInActive)) {
        if (includeInActive) particles->object()->setActive(true);
        particles->play();
    }
}

void ParticleReset::Stop() {
    for (Particles* particles : object()->allInTree<Particles>(includeInActive)) {
        // If the component's own object carries particles, it is switched off as well.
        if (includeInActive) particles->object()->setActive(false);
        particles->stop();
    }
}

} // namespace game
