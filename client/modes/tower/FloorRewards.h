#pragma once

#include "client/modes/ClearRewardWidget.h"

namespace game {

// What the floors of the endless tower bring, and above all the next one.
class ClearRewardWidget_InfTower : public ClearRewardWidget {
public:
    Ref<ClearRewardItem> myReward; // of the next floor, unless that is the last one

    void Set(int32_t lastCleared); // the floor, 0 for none
    void Show(bool show) override;
    COMPONENT

protected:
    Rewards getRewards() override { return rewards; }
    int32_t getCleared() override { return lastStage; }
    std::string getStringFmt(int32_t floor) override;

private:
    int32_t lastStage = 0;
    Rewards rewards;
};

} // namespace game
