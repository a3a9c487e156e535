#pragma once

#include "data/rewards/RewardItem.h"
#include "data/rewards/RewardType.h"

namespace game::RewardTypeUtil {

// Between the kinds of points that a character has and those that a reward row names. None for all others.
RewardItem::Type Convert(RewardType type);
RewardType Convert(RewardItem::Type type);

} // namespace game::RewardTypeUtil
