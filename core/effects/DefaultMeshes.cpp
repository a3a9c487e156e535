/*
 * Hands each default part of a model to a synchronizer under its own name, with the weapon and its
 * bones last.
 */
#include "core/effects/DefaultMeshes.h"

#include "sync/ISynchronizer.h"

namespace game {

void DefaultMeshes::sync(ISynchronizer& s) {
    s.sync("head", head);
    s.sync("face", face);
    s.sync("body", body);
    s.sync("hand", hand);
    s.sync("foot", foot);
    s.sync("weapon", weapon);
    s.sync("weaponAttachTo", weaponAttachTo);
}

} // namespace game
