/*
 * Names the kinds of unit that a MonsterInfo can be.
 */
#pragma once

#include "core/generic/Enum.h"

namespace game {

GAME_ENUM(MonsterType, Monster, Pet, Gate, DropBox, CastleTower)

} // namespace game
