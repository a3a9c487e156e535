/*
 * Hands the quest message classes of the three included headers to a SerializerBinder. Requests
 * stand beside their Results; UpdateQuestNotify and QuestCollectItemFailedNotify stand alone, as
 * they have none.
 */
#include "messages/quests/PeriodicQuests.h"
#include "messages/quests/QuestLog.h"
#include "messages/quests/QuestTasks.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindQuestsMessages(SerializerBinder& binder) {
    binder.bind<AcceptQuest, AcceptQuest::Result, DropQuest, DropQuest::Result>();
    binder.bind<RefreshDailyQuestList, RefreshDailyQuestList::Result>();
    binder.bind<ReceiveQuestReward, ReceiveQuestReward::Result, UpdateQuestNotify>();
    binder.bind<CheatQuest, CheatQuest::Result>();
    binder.bind<StartQuest, StartQuest::Result, VisitNpc, VisitNpc::Result>();
    binder.bind<UpdateDialogQuest, UpdateDialogQuest::Result>();
    binder.bind<UpdateLevelUpQuest, UpdateLevelUpQuest::Result>();
    binder.bind<UpdateFollowQuest, UpdateFollowQuest::Result, QuestCollectItemFailedNotify>();
    // The two outer classes are bound too, although only their Results are sent.
    binder.bind<DailyQuestNotify, DailyQuestNotify::Result, WeeklyQuestNotify, WeeklyQuestNotify::Result>();
    binder.bind<ReceiveWeeklyQuestPresent, ReceiveWeeklyQuestPresent::Result>();
}

} // namespace game
