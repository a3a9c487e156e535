/*
 * Shows a rank with its rewards and runs a stored action when the claim button is pressed. Both
 * Set overloads store the action and the rank through begin, and differ only in how they fill the
 * grid.
 */
#include "client/modes/RankRewardWidget.h"

#include <utility>

#include "client/inventory/rewards/RewardWidget.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(RankRewardWidget, WidgetBase, rank, grid, Btn_Claim)

void RankRewardWidget::onCreate() {
    onClick(Btn_Claim, [this] {
        // The copy keeps the function alive while it runs, even if the action calls Set and so
        // replaces onClaim_.
        if (const auto claim = onClaim_) claim();
        Close();
    });
}

void RankRewardWidget::begin(uint32_t myRank, std::function<void()> onClaim) {
    onClaim_ = std::move(onClaim);
    GUIHelper::setFormat(rank, myRank);
}
void RankRewardWidget::Set(uint32_t myRank, const List<std::string>& rewardIds,
                           std::function<void()> onClaim) {
    begin(myRank, std::move(onClaim));
    RewardWidget::SetGrid(rewardIds, grid, nullptr, nullptr, RewardWidget::GridOption::All, true);
}
void RankRewardWidget::Set(uint32_t myRank, const std::vector<ItemType>& itemTypes,
                           std::function<void()> onClaim) {
    begin(myRank, std::move(onClaim));
    RewardWidget::SetGrid(itemTypes, grid, true);
}

} // namespace game
