/*
 * Joins the battle pass of an event to the player's records: the team, the account's event data
 * and the purchases. The questions about points, rewards and purchase are passed to shared
 * calculations with these records, so the handler keeps no results of its own. waiting builds on
 * isBought and isAvailable to count what can be taken. The reply to a taken reward is handled at
 * the end, apart from any handler object.
 */
#include "client/events/battlepass/BattlePassEventHandler.h"

#include <algorithm>

#include "client/events/battlepass/EventBattlePassWindow.h"
#include "client/net/Replies.h"
#include "client/news/events/EventGameManager.h"
#include "client/store/InAppMgr.h"
#include "client/ui/windows/Window.h"
#include "messages/events/BattlePass.h"
#include "records/cash/UserPurchaseInfo.h"
#include "records/events/EventUserInfo.h"

namespace game {

static const EventGameManager::Handles<BattlePassEventHandler> pass(EventDataType::BattlePass);

static const EventUserInfo& account() {
    // Stands in while the account has no event data, so callers can use the reference without a
    // test. It is static because that reference outlives the call.
    static const EventUserInfo unknown;
    const EventUserInfo* const known = Session::getUserEventInfo();
    return known ? *known : unknown;
}

void BattlePassEventHandler::OpenUI() {
    WindowManager::open<EventBattlePassWindow>(true, GetEventId());
}

void BattlePassEventHandler::OnEventActivated() {
    static UserPurchaseInfo nothing;
    const Session* const session = Session::instance();
    const auto bought = session ? session->userPurchaseInfo : nullptr;
    // Done before the base class reacts, which therefore finds the team's records already changed.
    if (TeamInfo* const team = Session::getTeamInfo())
        forgetEarlierPass(*info, *team, bought ? *bought : nothing);
    WithEventButton::OnEventActivated();
}

int32_t BattlePassEventHandler::waiting() const {
    const auto* const data = BattlePassData();
    if (!data || !Session::getTeamInfo()) return 0;
    int32_t sum = 0;
    const auto count = [&](bool isPremium, const auto& track) {
        // Each index that has a reward and can be taken adds 1; indexes without a reward add
        // nothing.
        for (int32_t i = 0; i < std::ssize(track); ++i)
            sum += data->GetReward(isPremium, i) && isAvailable(isPremium, i);
    };
    count(false, data->freeRewards);
    // With 3 free and 2 premium rewards available the result is 3 before the purchase and 5 after
    // it.
    if (isBought()) count(true, data->premiumRewards);
    return sum;
}

// --- Tasks ---

BattlePassAchievementStatus BattlePassEventHandler::GetAchievementStatus(int32_t idx) const {
    BattlePassAchievementStatus status;
    const auto* const data = BattlePassData();
    // An index out of range gives the default status. The test for negative ones has to precede
    // the cast below, which would turn them into huge numbers.
    if (!data || idx < 0 || idx >= std::ssize(data->achievements)) return status;
    const BattlePassAchievement& task = data->achievements[static_cast<std::size_t>(idx)];
    status.taskType = task.taskType;
    status.taskSubValue = task.taskTarget.get();
    // Points and step both derive from this one value, so they always agree with the progress
    // shown.
    status.progress = GetValue(mine(), account(), idx);
    status.earnedPoint = task.GetEarnedPoint(status.progress);
    const auto step = task.GetCurStep(status.progress);
    status.curStepNum = step.number;
    status.completeTask = step.complete;
    status.curStepData = step.step;
    return status;
}

// --- Rewards ---

int32_t BattlePassEventHandler::points() const {
    return GetTotalEarnedPoint(mine(), account());
}
bool BattlePassEventHandler::isBought() const {
    static const UserPurchaseInfo nothing;
    const auto& bought = Session::instance()->userPurchaseInfo;
    // Worked out at each call with the present time, so nothing has to be reset when the answer
    // changes.
    return IsPremiumAvailable(mine(), bought ? *bought : nothing, InAppMgr::purchases,
                              TimeUtil::GetCurrentUSec());
}
bool BattlePassEventHandler::isReceived(bool isPremium, int32_t rewardIndex) const {
    return IsRewardReceived(mine(), account(), isPremium, rewardIndex);
}
bool BattlePassEventHandler::isAvailable(bool isPremium, int32_t rewardIndex) const {
    return IsRewardAvailable(mine(), account(), isPremium, rewardIndex);
}

// He has received also what comes by mail. The event may be over by now: what it gives counts all the same.
static void received(TeamInfo&, const NetMsg::BattlePass_GetReward&,
                     const NetMsg::BattlePass_GetReward::Result& reply) {
    // The record is renewed first and the badges are told last, so that they count with the new
    // state.
    if (EventGameManager::Instance) EventGameManager::Instance->UpdateEventDataSchema(reply.eventDataSchema);
    // A mailed reward is not added here, since it reaches the player through the mail and would
    // otherwise count twice.
    if (!reply.mailSent) Session::instance()->applyReward(reply.reward.get());
    NotifierManager::Notify(NotifyType::EventData);
}
// Nothing reads this object; constructing it is what puts the handler in place.
static const Replies rewards(received);

} // namespace game
