/*
 * Hands the fields of a live event and of its reward units to a synchronizer under fixed names.
 * Enums go through syncenum, and the event's list of units goes through syncRows, which takes its
 * name and the list.
 */
#include "data/events/EventDataInfo.h"

#include "records/base/SyncRows.h"
#include "records/mail/MailRewardItem.h"
#include "sync/ISynchronizer.h"

namespace game {

void EventRewardItemUnit::sync(ISynchronizer& s) {
    s.sync("pos", pos);
    s.sync("dayOrStep", dayOrStep);
    s.syncenum("achievementTaskType", achievementTaskType);
    s.sync("achievementTarget", achievementTarget);
    s.sync("condition", condition);
    s.sync("accumulate", accumulate);
    s.sync("allDay", allDay);
    s.sync("rate", rate);
    // Null for a unit that gives no item, such as a hot time's, which has just a rate.
    s.sync("rewardItem", rewardItem);
}

void EventDataInfo::sync(ISynchronizer& s) {
    s.sync("eventId", eventId);
    s.sync("serverIdx", serverIdx);
    s.syncenum("restrictType", restrictType);
    s.syncenum("eventType", eventType);
    s.sync("startTime", startTime);
    s.sync("endTime", endTime);
    s.sync("activeTimeStartHour", activeTimeStartHour);
    s.sync("activeTimeEndHour", activeTimeEndHour);
    s.sync("useActiveTime", useActiveTime);
    s.sync("destroyTime", destroyTime);
    s.sync("checkValue", checkValue);
    s.sync("subType", subType);
    s.sync("title", title);
    s.sync("message", message);
    s.sync("bgurl", bgurl);
    syncRows(s, "rewards", rewards);
}

} // namespace game
