/*
 * Registers the messages for achievements, collections, crests and content locks with the binder
 * it is given. Requests are listed beside their nested results, and notifications, which answer no
 * request, stand alone.
 */
#include "messages/achievements/Achievements.h"
#include "messages/achievements/Collections.h"
#include "messages/achievements/ContentsLocks.h"
#include "messages/achievements/CrestComplete.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindAchievementsMessages(SerializerBinder& binder) {
    binder.bind<AchievementAddProgressNotify, AchievementSetProgressNotify, AchievementResetDailyMission>();
    binder.bind<ReceiveAchievementReward, ReceiveAchievementReward::Result>();
    binder.bind<ReceiveAchievementRewardAll, ReceiveAchievementRewardAll::Result>();
    // The notification has no result; the cheat has one, though it adds no fields to those of a
    // response.
    binder.bind<EventAchievementChangeNotify, CheatAchievement, CheatAchievement::Result>();
    binder.bind<CollectionImprint, CollectionImprint::Result>();
    binder.bind<CollectionComplete, CollectionComplete::Result>();
    binder.bind<CrestComplete, CrestComplete::Result>();
    // The last two are sent as plain results, not as replies to the list request.
    binder.bind<GetContentsLockList, GetContentsLockList::Result, ContentsLock, ContentsUnLock>();
}

} // namespace game
