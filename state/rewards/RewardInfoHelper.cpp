#include "state/rewards/RewardInfoHelper.h"

#include "core/log/Logger.h"
#include "core/math/ToInteger.h"
#include "state/rewards/RewardInfo.h"

namespace game {

void RewardInfoHelper::addRewardPoint(RewardInfo& target, const RewardInfoCreator::BonusInfo& bonusInfo,
                                      RewardType type, int32_t amount) {
    if (amount < 1) return;
    if (type == RewardType::Exp) {
        Logger::Error("Exp reward should be used by AddExpReward()");
        return;
    }
    if (type == RewardType::Gold && bonusInfo.goldDropBonus > 0) {
        amount += toInteger<int32_t>(bonusInfo.goldDropBonus * static_cast<float>(amount));
    }
    target.points.edit().Add(type, amount);
}

} // namespace game
