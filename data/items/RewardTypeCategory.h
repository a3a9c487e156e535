#pragma once

#include "core/generic/Enum.h"

namespace game {

enum class ItemKindType : int32_t;

// The groups in which players see what a battle can give.
GAME_ENUM(RewardTypeCategory, None, Equip, Accessory, Potion, Summon, Material, Treasure, Box, OptionStone,
          StrengthenStone, RuneStone, BrekStone, Consumption, Durable, Ticket, Etc, MaxCount)

// That of an item; pets and vehicles are among the others, in Etc.
RewardTypeCategory GetWorldBossRewardKind(ItemKindType kind);

} // namespace game
