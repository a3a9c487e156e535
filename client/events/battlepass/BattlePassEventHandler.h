#pragma once

#include "client/events/buttons/WithEventButton.h"
#include "data/events/BattlePassTable.h"
#include "state/events/BattlePassEventHandlerBase.h"

namespace game {

// A battle pass that runs, as the player has come in it.
class BattlePassEventHandler : public WithEventButton<BattlePassEventHandlerBase> {
public:
    void OpenUI() override;
    int32_t waiting() const override; // rewards that he can take

    BattlePassAchievementStatus GetAchievementStatus(int32_t idx) const; // of a task; nothing for none

    int32_t points() const;
    bool isBought() const; // the premium track
    bool isReceived(bool isPremium, int32_t rewardIndex) const;
    bool isAvailable(bool isPremium, int32_t rewardIndex) const; // by its points, bought or not

protected:
    void OnEventActivated() override;
};

} // namespace game
