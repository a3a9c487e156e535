/*
 * Decides which events belong to the attendance window, which page shows each of them and which
 * day still waits. Log-in events are judged by visibility and by the hour, the others by their
 * type and by being restricted to users.
 */
#include "client/events/attendance/EventDataWindow.h"

#include "client/news/NotifierManager.h"
#include "client/news/events/EventDataManager.h"
#include "client/ui/windows/Window.h"
#include "data/events/EventDataInfo.h"
#include "records/events/EventDataSchema.h"

namespace game {

AUTHORED(EventDataWindow, EventPagesWindow)

bool EventDataWindow::ConnectEventActiveTimeCheck(const EventDataInfo& event) {
    // Hours matter only for log-in events that use them; others count as open all day.
    if (!event.useActiveTime || !EventDataTypeUtil::IsConnect(event.eventType)) return true;
    const int32_t start = event.activeTimeStartHour, end = event.activeTimeEndHour;
    const int32_t hour = TimeUtil::getGameHour();
    // The end hour is excluded, and an end before the start runs past midnight: from 22 to 2, the
    // hours 23 and 1 are open but 2 is not. If both are equal, no hour is open.
    return end < start ? hour >= start || hour < end : start <= hour && hour < end;
}

bool EventDataWindow::lists(EventDataInfo& event) const {
    using enum EventDataType;
    if (!EventDataManager::isHere(event)) return false;
    // Returns here in either case, so the restriction tested below does not apply to log-in
    // events.
    if (EventDataTypeUtil::IsConnect(event.eventType))
        return event.isConnectVisble() && ConnectEventActiveTimeCheck(event);
    constexpr EventDataType all[] = {Attendance_7, Attendance_14, Attendance_30, ReturnUser};
    return event.restrictType == EventRestrictType::User && std::ranges::count(all, event.eventType) > 0;
}

std::string EventDataWindow::pageOf(EventDataInfo& event) const {
    switch (event.eventType) {
        case EventDataType::Attendance_7:
            return "EventDataWindow_7";
        case EventDataType::Attendance_14:
            return "EventDataWindow_14";
        case EventDataType::Attendance_30:
            return "EventDataWindow_30";
        case EventDataType::ReturnUser:
            return "EventDataWindow_Return";
        case EventDataType::Connect:
            return "EventDataWindow_Connect";
        default:
            return "";
    }
}

int32_t EventDataWindow::lastDue(const Row& row) const {
    // Gives the current day while anything up to it is untaken: day 5 with rewardedDay 3 gives 5.
    // Once both are equal it gives -1, for nothing due.
    return row->rewardedDay < row->day ? row->day : -1;
}
NotifyType EventDataWindow::badge() const {
    return NotifyType::EventData;
}

} // namespace game
