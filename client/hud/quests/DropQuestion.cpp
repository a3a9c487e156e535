/*
 * Asks for a yes before a quest is given up, and passes it on only if the quest's reward step
 * stands as it did when the question was put.
 */
#include "client/hud/quests/DropQuestion.h"

#include "client/ui/windows/Window.h"
#include "data/quests/QuestData.h"
#include "state/quests/QuestInfo.h"

namespace game {

static bool isRewardLeft(int32_t questId) {
    const auto quest = mine().quest.findQuest(questId);
    return quest && quest->task() && quest->task()->type == QuestTaskType::Reward;
}

void askToDrop(int32_t questId, std::function<void()> onYes) {
    const auto answered = [=, wasLeft = isRewardLeft(questId)](MessageWindowResultType answer) {
        // Asked during the hunt and answered at the reward, false meets true and the yes is
        // dropped. Asked at the reward, true meets true and it counts.
        if (answer == MessageWindowResultType::Yes && isRewardLeft(questId) == wasLeft) onYes();
    };
    MessageWindow::ShowYesNo("quest.dropconfirm", answered);
}

} // namespace game
