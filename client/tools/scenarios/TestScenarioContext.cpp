#include "client/tools/scenarios/TestScenarioContext.h"

#include "client/net/session/Session.h"
#include "state/rewards/RewardInfo.h"

namespace game {

void TestScenarioContext::OnQuestDungeonFailed(int32_t questId) {
    failedLevel = Session::getTeamInfo() ? Session::getTeamInfo()->level() : 0;
    ++failedCountInRow;
    failedQuestId = questId;
}

void TestScenarioContext::OnReward(const RewardInfo& reward) {
    equip = equip || !reward.items->empty();
    levelUp = levelUp || (reward.exp.present() && reward.exp->isLevelUp);
}

} // namespace game
