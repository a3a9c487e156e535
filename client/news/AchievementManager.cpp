/*
 * Applies the server's progress messages to the session's achievement and daily mission rows, and
 * raises notices and badges. Added and set progress share one path, apply and then count, while a
 * new day clears the missions. Listeners of onUpdated are called after the rows have changed, so
 * they read the new state.
 */
#include "client/news/AchievementManager.h"

#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/news/IngamePushManager.h"
#include "client/news/NotifierManager.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/quests/AchievementTable.h"
#include "state/quests/DailyQuests.h"

namespace game {

constinit Event<> AchievementManager::onUpdated;

void AchievementManager::init() {
    // Static because the subscriptions are given its address, which must stay valid after init
    // returns.
    static AchievementManager instance;
    GameClient* const client = GameClient::Instance;
    // Without a client nothing is subscribed, so init has to run after GameClient::Instance is
    // set.
    if (!client) return;
    client->SubscribePacket(&instance, &AchievementManager::onAdd, true);
    client->SubscribePacket(&instance, &AchievementManager::onSet, true);
    client->SubscribePacket(&instance, &AchievementManager::onNewDay, true);
}

template <class Rows>
static void count(Rows& rows, int32_t id, int32_t value, bool adds, PushType done, NotifyType badge) {
    const auto row = adds ? rows.addProgress(id, value) : rows.setProgress(id, value);
    if (!row) return; // it had as much already
    IngamePushManager::Push(done, std::shared_ptr<AchievementSchemaBase>(row));
    NotifierManager::Notify(badge);
}

void AchievementManager::apply(const Progress& progress, bool adds) {
    TeamInfo* const mine = Session::getTeamInfo();
    if (!mine) return;
    for (const auto& [id, value] : progress.get()) {
        const AchievementData* const data = Data::AchievementTable()->Get(id);
        // An id that the table lacks is skipped; the others of the message still count.
        if (!data) continue;
        if (data->type == AchievementType::Achievement) {
            count(mine->achievement, id, value, adds, PushType::Achievement_Complete,
                  NotifyType::Achievement);
        } else {
            // Takes each type other than Achievement. AchievementStand::of chooses the rows by the
            // same test, and the two must agree.
            count(mine->dailymission, id, value, adds, PushType::Mission_Complete, NotifyType::Mission);
        }
    }
    onUpdated();
}

void AchievementManager::onNewDay(const NetMsg::AchievementResetDailyMission& message) {
    Session* const session = Session::instance();
    if (!session || !session->teamInfo) return;
    session->teamInfo->team.dailyMissionDay = message.day;
    session->teamInfo->team.lastLoginTime = message.lastLoginTime;
    // Restarts the mark from which AchievementStand::minutesPlayed counts; otherwise minutes from
    // before the reset would be added to the cleared missions.
    session->PlayTimeCheck = TimeUtil::GetCurrentUSec();
    session->teamInfo->dailymission.Clear();
    reopenDailyQuests(session->teamInfo->quest);
    onUpdated();
    NotifierManager::Notify(NotifyType::Mission);
}

} // namespace game
