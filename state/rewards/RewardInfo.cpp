#include "state/rewards/RewardInfo.h"

namespace game {

void RewardInfo::SetCrystalReward(Platform platform, int64_t crystal, Text storeId) {
    cashPurchaseds.edit().push_back({platform, std::move(storeId), crystal});
}

} // namespace game
