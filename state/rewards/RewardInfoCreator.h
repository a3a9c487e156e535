#pragma once

#include <cstdint>
#include <memory>

namespace game {

class MersenneTwister;
class RewardData;
class RewardInfo;

// Makes rewards out of the rows that describe them.
namespace RewardInfoCreator {

// What raises the rewards of a character. 0.2 stands for 20 % more.
struct BonusInfo {
    float expBonus = 0;
    float itemDropBonus = 0;
    float goldDropBonus = 0;

    static const BonusInfo Null; // no bonus
};

inline constexpr BonusInfo BonusInfo::Null;

// What a draw of the row gives to no character in particular: nothing that is for one race only, and no
// experience, so the monster's level and the bonus experience do not count. Null when there is no row or when
// it is locked.
std::unique_ptr<RewardInfo> createRewardInfoNoTeam(MersenneTwister& random, int32_t monLevel,
                                                   const BonusInfo& bonusInfo, const RewardData* rewardPreset,
                                                   int64_t bonusExp);

} // namespace RewardInfoCreator
} // namespace game
