/*
 * Gathers the floors that have rewards at the first showing, keeps them for later ones, and puts
 * the next floor's reward on top. Set() has to come before Show(), which reads the cleared floor.
 */
#include "client/modes/tower/FloorRewards.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "data/modes/InfTowerTable.h"

namespace game {

AUTHORED(ClearRewardWidget_InfTower, ClearRewardWidget, myReward)

std::string ClearRewardWidget_InfTower::getStringFmt(int32_t) {
    return LocalStringMgr::getString("formatstr", "floor");
}

void ClearRewardWidget_InfTower::Set(int32_t lastCleared) {
    lastStage = lastCleared;
}

// Floors that bring nothing are not listed.
void ClearRewardWidget_InfTower::Show(bool show) {
    if (show && rewards.empty()) {
        for (const InfTowerData* const floor : Data::GetTable<InfTowerTable>()->GetAll()) {
            Items items = itemsOf(floor->reward);
            if (!items.empty()) rewards.emplace_back(floor->stage, std::move(items));
        }
        // The order matters below, where the last entry is taken for the highest floor.
        std::ranges::sort(rewards, {}, &Rewards::value_type::first);
    }
    // The very next floor must be listed itself. With rewards on 5, 10 and 15, a player at 9 sees
    // 10, while one at 7 or 14 sees nothing here.
    const auto next = std::ranges::find(rewards, lastStage + 1, &Rewards::value_type::first);
    const bool isTold = next != rewards.end() && next + 1 != rewards.end(); // the last one is a surprise
    myReward->object()->setActive(isTold);
    if (isTold) myReward->Set(next->first, next->second, getStringFmt(next->first), -1);
    ClearRewardWidget::Show(show);
}

} // namespace game
