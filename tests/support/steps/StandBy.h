#pragma once

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "data/field/FieldData.h"
#include "server/Player.h"
#include "tests/support/TestPlayer.h"

namespace game {

// Puts the character beside somebody who is in its field, as the server sees it.
inline void standBy(const TestPlayer& player, const char* npc) {
    Monster& unit = player.there().needUnit();
    const NpcPointData* const point = unit.world.fieldData.findNpc(npc);
    ASSERT_TRUE(point) << npc;
    unit.setPos(point->pos);
}

} // namespace game
