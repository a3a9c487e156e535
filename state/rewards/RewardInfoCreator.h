#pragma once

namespace game::RewardInfoCreator {

// What raises the rewards of a character. 0.2 stands for 20 % more.
struct BonusInfo {
    float expBonus = 0;
    float itemDropBonus = 0;
    float goldDropBonus = 0;

    static const BonusInfo Null; // no bonus
};

inline constexpr BonusInfo BonusInfo::Null;

} // namespace game::RewardInfoCreator
