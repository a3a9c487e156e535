#include "state/rewards/RewardInfoCreator.h"

#include "core/generic/Exception.h"
#include "data/rewards/RewardData.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoHelper.h"

namespace game {

std::unique_ptr<RewardInfo> RewardInfoCreator::createRewardInfoNoTeam(MersenneTwister& random, int32_t,
                                                                      const BonusInfo& bonusInfo,
                                                                      const RewardData* rewardPreset,
                                                                      int64_t) {
    if (!rewardPreset || rewardPreset->IsContentLocked()) return nullptr;
    auto reward = std::make_unique<RewardInfo>();
    for (const RewardPoint& point : rewardPreset->points) {
        const int64_t amount = point.getValue(random);
        if (point.type == RewardType::Crystal) {
            reward->SetCrystalReward(Platform::Character, amount, rewardPreset->id);
        } else if (point.type != RewardType::Exp) {
            RewardInfoHelper::addRewardPoint(*reward, bonusInfo, point.type, static_cast<int32_t>(amount));
        }
    }
    if (!rewardPreset->items.empty()) throw NotImplementedException(); // entries cannot be drawn yet
    return reward;
}

} // namespace game
