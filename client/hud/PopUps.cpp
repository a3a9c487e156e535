/*
 * Sets PopUps up as a component, with no authored fields named.
 */
#include "client/hud/PopUps.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PopUps, Component)

} // namespace game
