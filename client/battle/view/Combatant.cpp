#include "client/battle/view/Combatant.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Combatant, Component)

} // namespace game
