#include "state/rewards/StoreRewardInfoCreator.h"

#include "core/generic/Exception.h"
#include "data/store/StoreData.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoHelper.h"

namespace game {

std::unique_ptr<RewardInfo> StoreRewardInfoCreator::Create(const TeamInfo&, const StoreData& storeData,
                                                           int32_t amount, Platform platform) {
    auto reward = std::make_unique<RewardInfo>();
    if (storeData.pointType == RewardType::Crystal) {
        reward->SetCrystalReward(platform, storeData.pointCount, storeData.id);
    } else if (storeData.pointType != RewardType::None) {
        RewardInfoHelper::addRewardPoint(*reward, RewardInfoCreator::BonusInfo::Null, storeData.pointType,
                                         amount * storeData.pointCount);
    }
    switch (storeData.category) {
        case StoreCategory::Point:
        case StoreCategory::Guild:
        case StoreCategory::ChangeClass:
            return reward;
        default:
            throw NotImplementedException(); // entries that give other things than points
    }
}

} // namespace game
