#pragma once

#include "core/generic/Enum.h"

namespace game {

// The kind of an entity, which its bytes begin with.
GAME_ENUM(EntityType, None, Monster, Chaos, BossMark, StartArea, TempObject, Flag, Npc, FlagGoalArea,
          EventShop, Storm, DropBox, SkyLightTower, PartyMark)

// To which clients the host sends an entity: none, those near it, or all of the field.
GAME_ENUM(EntitySyncRange, None, Near, Global)

} // namespace game
