/*
 * Lists the fields of the component that a template can fill in.
 */
#include "engine/ui/PointerMessages.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PointerMessages, Component, downMessage, enterMessage, exitMessage)

} // namespace game
