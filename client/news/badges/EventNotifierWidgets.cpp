/*
 * Counts what can be taken from events. EventDataNotifier sums over the event rows of the account
 * and the character, while the widgets work out their own number for one event, a pass day or the
 * starter pack. All of them read EventDataManager and give 0 without it. When its events change,
 * three types are notified, which makes NotifierManager recount their sources and redraw their
 * widgets.
 */
#include "client/news/badges/EventNotifierWidgets.h"

#include <algorithm>

#include "client/net/session/Session.h"
#include "client/news/events/EventDataManager.h"
#include "core/time/TimeUtil.h"
#include "engine/templates/Authored.h"
#include "records/events/EventDataSchema.h"
#include "records/events/EventUserInfo.h"

namespace game {

AUTHORED(EventDataNotifierWidget, NotifierWidget)
AUTHORED(EventAchievementNotifierWidget, NotifierWidget)
AUTHORED(EventPremiumPassNotifierWidget, NotifierWidget)
AUTHORED(StarterPackNotifierWidget, NotifierWidget)

// --- Attendance and log-ins ---

static bool isAttendance(EventDataType type) {
    return type == EventDataType::Attendance_7 || type == EventDataType::Attendance_14 ||
           type == EventDataType::Attendance_30;
}

static int32_t waitingIn(const EventDataManager& events, const EventDataSchema& row,
                         EventRestrictType whose) {
    const auto event = events.getEventData(row.eventId());
    const uint32_t now = TimeUtil::GetCurrentUSec();
    // A row counts only if its event is restricted to the same owner as the list that the row came
    // from. An event that is unknown, over or fully rewarded adds nothing.
    if (!event || event->restrictType != whose || event->endTime < now || events.isRewardCompleted(&row))
        return 0;
    const bool isConnect = EventDataTypeUtil::IsConnect(event->eventType); // only these keep to their hours
    if (isConnect && !(event->isConnectVisble() && event->isActivated(now))) return 0;
    // Attendance of the account counts days: day 5 with rewardedDay 3 gives 2.
    if (isAttendance(event->eventType) && whose == EventRestrictType::User) return row.day - row.rewardedDay;
    const bool isReturn = event->eventType == EventDataType::ReturnUser && whose == EventRestrictType::User;
    // These add at most 1, and only before the first reward. What is neither a connect event nor a
    // return event of the account ends here with 0, as does attendance in the character's list.
    return (isConnect || isReturn) && row.rewardedDay < 1;
}

static const Notifier EventDataNotifier(NotifyType::EventData, [](const TeamInfo& mine) {
    const EventDataManager* const events = EventDataManager::Instance;
    const EventUserInfo* const account = Session::getUserEventInfo();
    int32_t sum = 0;
    const auto add = [&](const auto& rows, EventRestrictType whose) {
        // Rows can be null, so each is tested before it is dereferenced.
        for (const auto& row : rows) sum += events && row ? waitingIn(*events, *row, whose) : 0;
    };
    if (account) add(account->eventList, EventRestrictType::User);
    add(mine.teamEvents, EventRestrictType::Character);
    return sum;
});

// Nobody stops listening, as there is one list of events.
[[maybe_unused]] static const int listening = EventDataManager::changed.add([] {
    // Notify only marks the types, so several changes before the next Update cost one recount.
    for (const NotifyType type :
         {NotifyType::EventData, NotifyType::EventAchievement, NotifyType::EventPremiumPass})
        NotifierManager::Notify(type);
});

int32_t EventDataNotifierWidget::Check() {
    const EventDataManager* const events = EventDataManager::Instance;
    const auto row = events ? events->getEventDataSchema(eventId) : nullptr;
    const auto event = events ? events->getEventData(eventId) : nullptr;
    if (!row || !event) return 0;
    // Gives 1 until the reward bit of the row's day is set, then 0.
    if (event->eventType == EventDataType::StarterPack) return !row->checkRewardInfoBit(row->day);
    const bool countsDays = isAttendance(event->eventType) || event->eventType == EventDataType::ReturnUser ||
                            EventDataTypeUtil::IsConnect(event->eventType);
    // The lower bound keeps the badge from a negative number: day 2 with rewardedDay 3 gives 0,
    // not -1.
    return countsDays ? std::max(row->day - row->rewardedDay, 0) : 0;
}
// Adds EventData to what the base class registers, so that the badge is invalidated whenever that
// type is notified.
void EventDataNotifierWidget::DoRegister(NotifierWidget& other) {
    NotifierManager::RegisterWidget(NotifyType::EventData, other);
    NotifierWidget::DoRegister(other);
}

int32_t StarterPackNotifierWidget::Check() {
    const EventDataManager* const events = EventDataManager::Instance;
    return events && events->isAbleRewardStartPack();
}

// --- Steps ---

static int32_t sizeOf(const EventDataManager::EventAchievementRewardAbleUnit& unit) {
    return static_cast<int32_t>(unit.rewards.size());
}

int32_t EventAchievementNotifierWidget::Check() {
    const EventDataManager* const events = EventDataManager::Instance;
    const auto row = events ? events->getEventDataSchema(eventId) : nullptr;
    // A row can only be there when events is not null, so events needs no test of its own here.
    return row ? sizeOf(events->getAchievementRewardAbleUnit(row.get())) : 0;
}
void EventAchievementNotifierWidget::DoRegister(NotifierWidget& other) {
    NotifierManager::RegisterWidget(NotifyType::EventAchievement, other);
    NotifierWidget::DoRegister(other);
}

int32_t EventPremiumPassNotifierWidget::Check() {
    const EventDataManager* const events = EventDataManager::Instance;
    int32_t sum = 0;
    // A pass day can have two rows, one normal and one not, and their rewards are added: 2 in one
    // and 1 in the other give 3. A missing row adds nothing.
    for (const bool normal : {true, false}) {
        const auto row = events ? events->getPremiumPassEventDataSchema(passDay, normal) : nullptr;
        if (row) sum += sizeOf(events->getPremiumPassRewardAbleUnit(row.get()));
    }
    return sum;
}
void EventPremiumPassNotifierWidget::DoRegister(NotifierWidget& other) {
    NotifierManager::RegisterWidget(NotifyType::EventPremiumPass, other);
    NotifierWidget::DoRegister(other);
}

} // namespace game
