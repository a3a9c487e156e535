#include "state/rewards/RewardInfoUtil.h"

#include "state/rewards/RewardInfo.h"

namespace game {

bool RewardInfoUtil::IsEmpty(const RewardInfo* reward, RewardFlag checkFlags) {
    if (!reward) return true;
    const auto has = [&](RewardFlag part, bool present) {
        return present && (static_cast<int32_t>(checkFlags) & static_cast<int32_t>(part)) != 0;
    };
    return !(has(RewardFlag::Exp, reward->exp->gainExp > 0) ||
             has(RewardFlag::CashPurchased, !reward->cashPurchaseds.empty()) ||
             has(RewardFlag::Points, !reward->points->vals.empty()) ||
             has(RewardFlag::Items, !reward->items.empty()) ||
             has(RewardFlag::Materials, !reward->materials.empty()) ||
             has(RewardFlag::QuestScroll, !reward->questScroll.empty()) ||
             has(RewardFlag::Vehicles, !reward->vehicles.empty()) ||
             has(RewardFlag::Pets, !reward->pets.empty()) ||
             has(RewardFlag::ContentOpen, reward->contentOpen->hasContents()) ||
             has(RewardFlag::CraftRecipes, !reward->craftRecipes.empty()) ||
             has(RewardFlag::SystemSupports, !reward->systemSupports.empty()));
}

} // namespace game
