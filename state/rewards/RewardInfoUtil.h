#pragma once

#include "core/generic/Enum.h"

namespace game {

class RewardInfo;

// The parts of a reward, as bits.
GAME_ENUM(RewardFlag, Exp = 1, CashPurchased = 2, Points = 4, Items = 8, Materials = 16, QuestScroll = 32,
          Vehicles = 64, Pets = 128, ContentOpen = 256, CraftRecipes = 512, SystemSupports = 1024,
          All = 268435455)

namespace RewardInfoUtil {

// Whether the reward, null for none, has nothing of the parts that the flags name.
bool IsEmpty(const RewardInfo* reward, RewardFlag checkFlags);

} // namespace RewardInfoUtil

} // namespace game
