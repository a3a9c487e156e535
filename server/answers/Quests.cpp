// How quests begin, and go on by what a client tells.
#include <algorithm>

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/quests/ContentType.h"
#include "data/quests/QuestTable.h"
#include "messages/quests/QuestLog.h"
#include "messages/quests/QuestTasks.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/battle/Beside.h"
#include "server/subjects/events/SpecialQuests.h"
#include "server/subjects/operators/ClosedContents.h"
#include "state/quests/DailyQuests.h"

namespace game {
namespace {

using namespace NetMsg;

bool waitsForAnother(const QuestTotalInfo& log, const QuestData& row) {
    const QuestData* const before = Data::QuestTable()->Get(row.preQuest);
    return before && !isQuestDone(log, *before);
}
bool isOpen(const QuestTotalInfo& log, const QuestData& row) {
    return !log.findQuest(row.id) && !isQuestDone(log, row) && !waitsForAnother(log, row);
}

// Whether the player can accept this quest now. He can have only a few at once, and of a chain only the first
// one.
bool mayChoose(const Player& player, const QuestData& row) {
    const QuestTotalInfo& log = player.team->quest;
    const auto isClosed = [&](ContentLockType type) {
        const auto chapter = static_cast<int32_t>(ContentTypeUtil::GetContentTypeByQuestChapter(row.chapter));
        return ClosedContents::isClosed(player, type) ||
               ClosedContents::isClosed(player, type, toText(chapter));
    };
    constexpr int32_t mostDaily = 3;
    switch (row.category) {
        case QuestCategory::Daily:
            return log.countDailyQuests() < mostDaily && !isClosed(ContentLockType::DailyQuest);
        case QuestCategory::NpcQuest:
            return log.countDailyQuests() < mostDaily && !isClosed(ContentLockType::NpcQuest);
        case QuestCategory::Special:
            return Data::QuestTable()->getSpecialQuestFirst(row.chapter) == row.id &&
                   log.IsSpecialQuestAble(row);
        case QuestCategory::Scroll:
            return true;
        default:
            return false; // nobody remembers that others are done
    }
}

// Gives what the player hears of it. A profile card that he has already counts: he cannot write another one.
std::shared_ptr<QuestInfo> take(TeamInfo& team, const QuestData& row) {
    QuestInfo quest(row);
    const QuestTask* const task = quest.task();
    const bool isWritten = task && task->type == QuestTaskType::RegisterLicense && !team.team.license.empty();
    if (isWritten && row.getTask(1)) quest = QuestInfo(quest, 1);
    QuestProgress::accept(team.quest, team.scrollQuest, std::make_shared<QuestInfo>(quest));
    return std::make_shared<QuestInfo>(quest);
}

void acceptQuest(Player& player, const AcceptQuest& request, AcceptQuest::Result& reply) {
    TeamInfo& team = *player.team;
    const QuestData* const row = Data::QuestTable()->Get(request.questId);
    require(row && mayChoose(player, *row), "quest.notavailable");
    require(!waitsForAnother(team.quest, *row), "quest.waitsforanother");
    require(isOpen(team.quest, *row), "quest.notavailable");
    require(row->checkLevel(team.level()),
            team.level() < row->levelMin ? "quest.notavailable" : "quest.highlevel");
    require(row->category != QuestCategory::Scroll || team.scrollQuest.GetCount(row->id) > 0,
            "quest.notavailable");
    require(row->category != QuestCategory::Special || SpecialQuests::isOfToday(player, *row),
            "quest.notavailable");
    reply.info = take(team, *row);
}

// The first one of the day that is open.
void refreshDailyQuestList(Player& player, const RefreshDailyQuestList&,
                           RefreshDailyQuestList::Result& reply) {
    TeamInfo& team = *player.team;
    std::vector<const QuestData*> open;
    std::ranges::copy_if(
        Data::QuestTable()->InitQuests_Daily(team.level()), std::back_inserter(open),
        [&](const QuestData* row) { return mayChoose(player, *row) && isOpen(team.quest, *row); });
    require(!open.empty(), "quest.notavailable");
    reply.info = take(team, *open.front());
    reply.dailyQuestRemainCount = static_cast<int32_t>(open.size()) - 1;
    reply.dailyQuestDay = TimeUtil::getGameDay();
}

void dropQuest(Player& player, const DropQuest& request, DropQuest::Result&) {
    const auto quest = player.team->quest.findQuest(request.questId);
    require(quest && quest->category() != QuestCategory::Main, "quest.cannotdrop");
    if (quest->category() == QuestCategory::Special) SpecialQuests::giveUp(player, *quest->data());
    player.team->quest.removeQuest(request.questId);
}

// Whether the player stands at the NPC of the task. True for a task without one.
bool isAtPlaceOf(const Player& player, const std::string& npcId) {
    return npcId.empty() || isBeside(player, [&](const NpcPointData& point) { return point.id == npcId; });
}

void visitNpc(Player& player, const VisitNpc& request, VisitNpc::Result&) {
    require(isAtPlaceOf(player, *request.npcId), "npc.toofar");
    for (const auto type : {QuestTaskType::VisitNpc, QuestTaskType::MoveToPos, QuestTaskType::Operate,
                            QuestTaskType::WarpToField}) {
        player.progress(type, [&](const QuestInfo& quest, const QuestTask& task) {
            return quest.questId == request.questId && task.npcId == request.npcId;
        });
    }
}

// Counts a task that only the client can see. A second report does no harm.
template <QuestTaskType type, class Message>
void report(Player& player, const Message& request, typename Message::Result&) {
    player.progress(
        type, [&](const QuestInfo& quest, const QuestTask&) { return quest.questId == request.questId; });
}

void updateLevelUpQuest(Player& player, const UpdateLevelUpQuest& request, UpdateLevelUpQuest::Result&) {
    player.progress(QuestTaskType::CharacterLevelUp, [&](const QuestInfo& quest, const QuestTask& task) {
        return quest.questId == request.questId && player.team->level() >= task.reqValue;
    });
}

// Players have heard all talks that follow each other.
void updateDialogQuest(Player& player, const UpdateDialogQuest& request, UpdateDialogQuest::Result& reply) {
    const auto talks = [&] {
        const auto quest = player.team->quest.findQuest(request.questId);
        return quest && quest->task() && quest->task()->type == QuestTaskType::Dialog;
    };
    do report<QuestTaskType::Dialog>(player, request, reply);
    while (talks());
}

// Begins a quest at the NPC who gives it, beside whom the player has to stand. Clients take it as begun
// unless it is refused. They ask twice, and the second time it has begun.
void startQuest(Player& player, const StartQuest& request, StartQuest::Result&) {
    const auto asked = player.team->quest.findQuest(request.questId);
    const QuestTask* const task = asked ? asked->task() : nullptr;
    if (!task || task->type != QuestTaskType::StartFromNpc) return;
    require(isAtPlaceOf(player, *task->npcId), "npc.toofar");
    player.progress(QuestTaskType::StartFromNpc, [&](const QuestInfo& quest, const QuestTask&) {
        return quest.questId == request.questId;
    });
}

const Answers quests(acceptQuest, refreshDailyQuestList, dropQuest, visitNpc, startQuest, updateDialogQuest,
                     updateLevelUpQuest, report<QuestTaskType::Follow, UpdateFollowQuest>,
                     report<QuestTaskType::Reward, ReceiveQuestReward>);

} // namespace
} // namespace game
