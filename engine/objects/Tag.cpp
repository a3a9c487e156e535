/*
 * Lists tag as the one authored field of the Tag component.
 */
#include "engine/objects/Tag.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Tag, Component, tag)

} // namespace game
