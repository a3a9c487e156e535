/*
 * Shows an event that counts days as a row of day cells. buildListItem collects the cells that the
 * template already has or copies new ones, week by week, into rewards_. Each redraw then compares
 * the event's data with the player's row to set the state of every cell. The two steps are tied by
 * position alone: the cell at index i stands for day i + 1.
 */
#include "client/events/attendance/EventDataRewardWindow.h"

#include <algorithm>

#include "client/events/attendance/EventDataRewardListItem.h"
#include "client/events/pages/EventClaims.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/social/MailDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/time/TimeStringUtil.h"
#include "data/events/EventDataInfo.h"
#include "records/events/EventDataSchema.h"

namespace game {

AUTHORED(EventDataRewardWindow, EventPage, fmtTitle, optional(fmtEndDate), optional(fmtMaxRewardDate_Normal),
         sevenDayContainer, optional(templateNormal), optional(templateLarge),
         optional(objDayContainerParent), optional(todayIcon), optional(takenToday))

static constexpr int32_t DayPerWeek = 7;

void EventDataRewardWindow::initRewardWindow(uint64_t eventId) {
    EventPage::initRewardWindow(eventId);
    if (const auto event = this->event()) buildListItem(*event);
}

void EventDataRewardWindow::buildListItem(EventDataInfo& event) {
    if (objDayContainerParent) {
        // These have to be found in the order of the days, as nothing in a cell tells which day it
        // is for.
        for (auto* const cell : objDayContainerParent->allInTree<EventDataRewardListItem>(true))
            rewards_.emplace_back(cell);
    }
    // Without both samples there is nothing to copy, and the page has just the ready cells, if
    // any.
    if (!templateNormal || !templateLarge) return;
    // Counts full weeks, but at least one: 14 rewards give 2, and 5 give 0, which is raised to 1.
    const auto weeks = std::max<std::size_t>(event.rewards.size() / DayPerWeek, 1);
    for (std::size_t week = 0; week < sevenDayContainer.size(); ++week) {
        SceneObject* const line = sevenDayContainer[week];
        EngineHelper::setActive(line, week < weeks);
        for (int32_t i = 1; line && week < weeks && i <= DayPerWeek; ++i) {
            // Days 1 to 6 of a week copy the normal sample and the 7th the large one.
            const auto& sample = i < DayPerWeek ? templateNormal : templateLarge;
            rewards_.emplace_back(Templates::copy(*sample->object(), line)->get<EventDataRewardListItem>());
        }
    }
}

void EventDataRewardWindow::DoInvalidate() {
    const auto event = this->event();
    const auto row = this->row();
    // Both are needed: the event tells what there is, the row how far the player has come. If one
    // is missing, the page stays as it was.
    if (!event || !row) return;
    GUIHelper::setText(fmtTitle, event->GetMessage());
    updateRemainTime(*event);
    const bool tellsDays =
        event->eventType == EventDataType::Attendance_7 || event->eventType == EventDataType::Attendance_14;
    EngineHelper::setActive(fmtMaxRewardDate_Normal, tellsDays);
    if (tellsDays) GUIHelper::setFormat(fmtMaxRewardDate_Normal, event->GetMaxRewardNum());
    refreshRewards(*event, *row);
}

void EventDataRewardWindow::updateRemainTime(const EventDataInfo& event) {
    // An event for returning players shows its first and last date. The others show the time that
    // remains until their end.
    if (event.eventType != EventDataType::ReturnUser)
        return UITimeUpdater::SetRemainTime(fmtEndDate, event.endTime, true, false);
    GUIHelper::setText(fmtEndDate, format("{0}~{1}", TimeStringUtil::ConvertToDateString(event.startTime),
                                          TimeStringUtil::ConvertToDateString(event.endTime)));
}

void EventDataRewardWindow::refreshRewards(EventDataInfo& event, const EventDataSchema& row) {
    using enum EventDataRewardState;
    const auto rewardOf = [&](int32_t day) {
        // A day may bring several units, but a cell has room for the first only.
        const auto units = event.GetRewardItems(day, EventDataInfo::IncludeRewardType::None);
        return units.empty() ? nullptr : units.front();
    };
    const auto today = todayIcon ? rewardOf(row.day) : nullptr;
    EngineHelper::setActive(todayIcon, today && today->rewardItem);
    if (today && today->rewardItem) MailRewardItemDescTool::SetIcon(*today->rewardItem, todayIcon);
    // Covers today's reward as taken once the last rewarded day has reached the current one.
    EngineHelper::setActive(takenToday, row.rewardedDay >= row.day);
    // Copies the event's id instead of holding the page, so the click needs nothing else from
    // here.
    const auto take = [id = eventId()](int32_t day) { takeEventReward(id, day); };
    for (std::size_t i = 0; i < rewards_.size(); ++i) {
        const auto day = static_cast<int32_t>(i) + 1;
        // With row.day 5 and rewardedDay 3, days 1 to 3 are received, 4 and 5 can be taken, and 6
        // onwards are not yet available. The test for days to come must stand first, as those also
        // lie above rewardedDay.
        const auto state = row.day < day ? NotAvail : row.rewardedDay < day ? CanReceive : Received;
        const EventDataRewardListItem::Data data{day, day == row.day, state, rewardOf(day)};
        event.eventType == EventDataType::Attendance_30 ? rewards_[i]->initListItemByTable(data, take, event)
                                                        : rewards_[i]->initListItem(data, take);
    }
}

} // namespace game
