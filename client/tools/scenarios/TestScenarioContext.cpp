/*
 * Records how a scenario's character fares: News links two game events to the context, whose
 * handlers note failures and rewards.
 */
#include "client/tools/scenarios/TestScenarioContext.h"

#include "client/battle/control/quests/QuestManager.h"
#include "client/net/session/Session.h"
#include "state/rewards/RewardInfo.h"

namespace game {

void TestScenarioContext::OnQuestDungeonFailed(int32_t questId) {
    failedLevel = Session::getTeamInfo() ? Session::getTeamInfo()->level() : 0;
    ++failedCountInRow;
    failedQuestId = questId;
}

void TestScenarioContext::OnReward(const RewardInfo& reward) {
    // Both flags only go from false to true here, so a later reward without items or a level keeps
    // them.
    equip = equip || !reward.items->empty();
    levelUp = levelUp || (reward.exp.present() && reward.exp->isLevelUp);
}

// Both handlers hold the context, which thus lives at least as long as they do.
TestScenarioContext::News::News(std::shared_ptr<TestScenarioContext> context)
    : rewards_(Session::onApplyReward, [context](const RewardInfo& reward) { context->OnReward(reward); }),
      failures_(QuestManager::instance().OnQuestDungeonFailed,
                [context](int32_t questId) { context->OnQuestDungeonFailed(questId); }) {}

} // namespace game
