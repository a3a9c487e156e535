/*
 * Shows rewards in a grid, or whether some work has succeeded, for a while. FieldBossRewardPopUp
 * takes its whole behaviour from RewardPopUp, including the button that closes it early.
 */
#include "client/hud/popups/news/RewardPopUp.h"

#include "client/inventory/rewards/RewardWidget.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(RewardPopUp, TimedPopUp, grid, optional(Btn_Close))
AUTHORED(FieldBossRewardPopUp, RewardPopUp)
AUTHORED(HarvestResultPopUp, TimedPopUp, failed)

void RewardPopUp::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Close, [this] { DoClose(); });
}
void RewardPopUp::Show(const RewardInfo& reward) {
    RewardWidget::Set(&reward, grid, RewardWidget::GridOption::All, true);
    ShowForAWhile();
}

void HarvestResultPopUp::Show(bool succeeded) {
    // Set both ways, as an earlier failure may have left it on.
    failed->setActive(!succeeded);
    ShowForAWhile();
}

} // namespace game
