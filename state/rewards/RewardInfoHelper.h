#pragma once

#include <cstdint>

#include "data/rewards/RewardType.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {

class RewardInfo;

// Puts rewards together.
namespace RewardInfoHelper {

// Adds points of any kind but experience. An amount below 1 adds nothing.
void addRewardPoint(RewardInfo& target, const RewardInfoCreator::BonusInfo& bonusInfo, RewardType type,
                    int32_t amount);

} // namespace RewardInfoHelper

} // namespace game
