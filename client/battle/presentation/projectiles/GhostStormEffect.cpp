/*
 * Turns the object to its target and starts the attack animation, keeping its state so that others
 * can ask whether it still runs.
 */
#include "client/battle/presentation/projectiles/GhostStormEffect.h"

#include "client/battle/view/Combatant.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(GhostStormEffect, Component)

void GhostStormEffect::attack(const Combatant& target) {
    object()->lookAt(target.object()->position());
    auto* const animation = object()->get<Animation>();
    attackani_ = animation ? animation->play("Atk_1") : nullptr;
}

} // namespace game
