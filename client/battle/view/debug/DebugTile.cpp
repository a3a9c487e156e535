/*
 * Switches a tile between its green and red objects, either of which may be missing.
 */
#include "client/battle/view/debug/DebugTile.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(DebugTile, Component, optional(red), optional(green), optional(blue), gridX, gridY)

void DebugTile::SetCollision(int32_t id) {
    if (green) green->setActive(id == -1);
    if (red) red->setActive(id != -1);
}

} // namespace game
