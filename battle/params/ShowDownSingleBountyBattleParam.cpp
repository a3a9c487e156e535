/*
 * Works out what a place receives: the table gives its rate, the pot is multiplied by that, and
 * the limited result goes into a new RewardInfo of the pot's own type.
 */
#include "battle/params/ShowDownSingleBountyBattleParam.h"

#include "core/math/ToInteger.h"
#include "data/framework/Data.h"
#include "data/modes/ShowDownSingleBountyTable.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoHelper.h"

namespace game {

std::unique_ptr<RewardInfo> ShowDownSingleBountyBattleParam::GetRewardResult(int32_t position) const {
    const auto* const table = Data::GetTable<ShowDownSingleBountyTable>();
    const ShowDownSingleBountyReward* const place = table ? table->getRewardInfo(position) : nullptr;
    if (totalBounty.absent() || !place) return nullptr;

    const int64_t pot = totalBounty->point;
    // A rate of 0.5 and a pot of 1000 give 500. A float cannot hold each large pot exactly:
    // 16777219 becomes 16777220, so at rate 1 the limit below is what keeps the share within the
    // pot.
    const auto share = toInteger<int64_t>(place->rewardRate * static_cast<float>(pot));
    auto reward = std::make_unique<RewardInfo>();
    RewardInfoHelper::addPointOrCrystal(*reward, RewardInfoCreator::BonusInfo::Null, totalBounty->type,
                                        std::min(std::max<int64_t>(share, 0), pot), "");
    return reward;
}

} // namespace game
