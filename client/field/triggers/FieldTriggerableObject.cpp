/*
 * Declares TriggerableOnOff as a Component without authored fields of its own.
 */
#include "client/field/triggers/FieldTriggerableObject.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TriggerableOnOff, Component)

} // namespace game
