#pragma once

#include <cstdint>
#include <memory>

#include "core/settings/Platform.h"

namespace game {

class RewardInfo;
class StoreData;
class TeamInfo;

namespace StoreRewardInfoCreator {

// What a character gets that buys an entry `amount` times. Crystals go to the platform.
std::unique_ptr<RewardInfo> Create(const TeamInfo& teamInfo, const StoreData& storeData, int32_t amount,
                                   Platform platform);

} // namespace StoreRewardInfoCreator
} // namespace game
