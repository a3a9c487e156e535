/*
 * Registers the component of a rising text, with no authored fields.
 */
#include "client/battle/control/HUDTextEntry.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(HUDTextEntry, Component)

} // namespace game
