/*
 * Fills the lines of a battle pass's two lists from values that the caller hands in; the event
 * itself is not looked up here. A mission line turns one status into texts, a bar and either the
 * running or the completed mark. A reward cell shows its reward as received, open or out of reach,
 * and leaves the click to the function it was given.
 */
#include "client/events/battlepass/EventBattlePassItems.h"

#include <algorithm>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/texts/AchievementDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/events/BattlePassTable.h"
#include "state/events/BattlePassEventHandlerBase.h"

namespace game {

AUTHORED(EventBattlePassMissionItem, WidgetBase, missionText, progress, pointValue, objProcess, objComplete)
AUTHORED(EventBattlePassRewardItemSub, WidgetBase, optional(tmpTxtGoal), rewardIcon, noreward, btnReward,
         btnDisable, btnComplete, markComplete, optional(btnPremiumLock))
AUTHORED(EventBattlePassRewardItem, WidgetBase, itemSubNormal, itemSubPremium)

void EventBattlePassMissionItem::initListItem(const BattlePassAchievementStatus& status) {
    // Texts and bar are emptied first, since a status without a step returns early and would
    // otherwise leave what the line showed before.
    missionText->setText("");
    pointValue->setText("");
    progress->setQuietly(0);
    const BattlePassAchievementStep* const step = status.curStepData;
    EngineHelper::setActive(objComplete, step && status.completeTask);
    EngineHelper::setActive(objProcess, step && !status.completeTask);
    if (!step) return;
    // Progress beyond the goal is cut to it: 12 of 10 reads as 10 of 10, and the bar stays at 1.
    const int32_t needed = step->progress, done = std::min(status.progress, needed);
    GUIHelper::setFormat(missionText,
                         AchievementDescTool::getTargetString(status.taskType, status.taskSubValue),
                         status.curStepNum, done, needed);
    progress->setQuietly(needed > 0 ? static_cast<float>(done) / static_cast<float>(needed) : 0);
    GUIHelper::setFormat(pointValue, step->point);
}

void EventBattlePassRewardItemSub::initListItem(int32_t point, const RewardItem* rewardItem, bool received,
                                                bool available, bool premiumable,
                                                std::function<void()> rewardReceive) {
    GUIHelper::setInt(tmpTxtGoal, point, true);
    EngineHelper::setActive(btnPremiumLock, !premiumable);
    EngineHelper::setActive(noreward, !rewardItem);
    if (rewardItem) {
        rewardIcon->Set(*rewardItem);
    } else {
        rewardIcon->Clear(ItemIconWidget::State::Empty2);
    }
    EngineHelper::setActive(btnComplete, rewardItem && received);
    EngineHelper::setActive(markComplete, rewardItem && received);
    // With a reward exactly one of btnComplete, btnReward and btnDisable is on, without one none
    // is. Received goes before available, so a reward that was taken offers no button although its
    // points are still reached.
    EngineHelper::setActive(btnReward, rewardItem && !received && available);
    EngineHelper::setActive(btnDisable, rewardItem && !received && !available);
    onClick(btnReward, std::move(rewardReceive));
}

} // namespace game
