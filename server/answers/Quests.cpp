#include "server/Quests.h"

#include <algorithm>

#include "core/random/MersenneTwister.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "data/rewards/RewardTable.h"
#include "messages/quests/QuestLog.h"
#include "messages/quests/QuestTasks.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "state/quests/QuestInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {
namespace {

using namespace NetMsg;

void notify(Player& player, std::shared_ptr<RewardInfo> reward = nullptr) {
    UpdateQuestNotify message;
    message.quests = player.team->quest.quests;
    if (reward) message.rewards = {reward};
    player.push(message);
}

// Counts in the quests whose current step has the type and passes the test.
template <class Counts>
void progress(Player& player, QuestTaskType type, const Counts& counts) {
    for (const auto& quest : player.team->quest.quests) {
        const QuestTask* const task = quest->task();
        if (!task || task->type != type || quest->completed() || !counts(*task)) continue;
        ++quest->cur;
        if (quest->completed() && quest->data()->getTask(quest->taskIdx + 1))
            *quest = {*quest, quest->taskIdx + 1};
        notify(player);
    }
}

void acceptQuest(Player& player, const AcceptQuest& request, AcceptQuest::Result& reply) {
    auto& log = player.team->quest;
    const QuestData* const row = Data::QuestTable()->Get(request.questId);
    require(row && row->checkLevel(player.team->level()) && !log.findQuest(row->id) && !log.HasCleared(*row),
            "quest.notavailable");
    log.AddQuest(row->id, 0, 0);
    reply.info = log.findQuest(row->id);
}

void dropQuest(Player& player, const DropQuest& request, DropQuest::Result&) {
    require(player.team->quest.removeQuest(request.questId) != nullptr, "quest.notfound");
}

void visitNpc(Player& player, const VisitNpc& request, VisitNpc::Result&) {
    Quests::visited(player, request.npcId.get());
}

// The next quest of the chain begins.
void receiveQuestReward(Player& player, const ReceiveQuestReward& request, ReceiveQuestReward::Result&) {
    auto& log = player.team->quest;
    const auto quest = log.findQuest(request.questId);
    require(quest && quest->completed(), "quest.notcompleted");
    const QuestData& row = *quest->data();
    log.removeQuest(row.id);
    if (row.category == QuestCategory::Daily) log.AddCompleted(row.id);
    const QuestData* const next = Data::QuestTable()->getNextQuest(row.id);
    if (next && row.category != QuestCategory::Daily) log.AddQuest(next->id, 0, 0);
    const std::shared_ptr<RewardInfo> reward = RewardInfoCreator::createRewardInfo(
        MersenneTwister::instance, *player.team, -1, RewardInfoCreator::BonusInfo::Null,
        RewardTable::BuildRewardList(row.reward), 0);
    notify(player, reward);
    player.reward(reward.get());
}

const Answers quests(acceptQuest, dropQuest, visitNpc, receiveQuestReward);

} // namespace

void Quests::killed(Player& player, const RaceType& race) {
    progress(player, QuestTaskType::HuntMonster, [&](const QuestTask& task) {
        return std::ranges::find(task.raceTypes, race) != task.raceTypes.end();
    });
}

void Quests::visited(Player& player, std::string_view npcId) {
    progress(player, QuestTaskType::VisitNpc, [&](const QuestTask& task) { return task.npcId == npcId; });
}

} // namespace game
