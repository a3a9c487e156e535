/*
 * Fills the page of an event that has steps: its texts and dates, the hours in which it counts,
 * the progress towards the next step, and a row for each step. Opening the page draws everything
 * through DoInvalidate and then scrolls the list; a later DoInvalidate draws again without that
 * scrolling. Both do nothing more once the event or the player's row for it turns out to be
 * absent.
 */
#include "client/events/steps/EventAchievementRewardWindow.h"

#include <algorithm>

#include "client/events/steps/EventAchievementRewardListItem.h"
#include "client/news/events/EventDataManager.h"
#include "client/ui/windows/Window.h"
#include "core/time/PeriodOfDay.h"
#include "core/time/TimeStringUtil.h"
#include "records/events/EventDataSchema.h"

namespace game {

AUTHORED(EventAchievementRewardWindow, EventPage, fmtTitle, fmtBody, fmtPeriod, optional(fmtTarget),
         optional(hours), rows<EventAchievementRewardListItem>(listGrid), emptyObj)

static std::string hoursOf(const EventDataInfo& event) {
    // An empty text clears the label for an event that isn't bound to hours.
    if (!event.useActiveTime) return "";
    PeriodOfDay hours;
    hours.startSec = event.activeTimeStartHour * TimeUtil::Const_SecPerHour;
    hours.endSec = event.activeTimeEndHour * TimeUtil::Const_SecPerHour;
    return textOf("eventdata", "hours", {TimeStringUtil::BuildPeriodTimes(hours)});
}

// Scrolls the list to where the player is.
void EventAchievementRewardWindow::initRewardWindow(uint64_t eventId) {
    EventPage::initRewardWindow(eventId);
    // The list must have its rows before it can be scrolled, so this comes before setPos.
    DoInvalidate();
    const auto event = this->event();
    const auto row = this->row();
    if (!event || !row) return;
    const auto& steps = event->getRewardStepKeys();
    const auto taken = std::ranges::count_if(steps, [&](int32_t step) { return step <= row->rewardedDay; });
    // Puts the last taken step at the scroll position. With steps 1, 2, 3, 5 and rewardedDay 3,
    // three are taken and the index is 2; with none taken, -1 is raised to 0.
    listGrid->setPos(std::max(static_cast<int32_t>(taken) - 1, 0));
}

void EventAchievementRewardWindow::DoInvalidate() {
    const auto event = this->event();
    const auto row = this->row();
    if (!event || !row) return;
    GUIHelper::setText(fmtTitle, event->GetTitle());
    GUIHelper::setText(fmtBody, event->GetMessage());
    GUIHelper::setText(fmtPeriod, TimeStringUtil::ConvertToDateString(event->startTime) + " ~ " +
                                      TimeStringUtil::ConvertToDateString(event->endTime));
    GUIHelper::setText(hours, hoursOf(*event));
    showTarget(*event, *row);
    const auto& steps = event->getRewardStepKeys();
    EngineHelper::setActive(emptyObj, steps.empty());
    // Event and row are captured by value, so the callback doesn't depend on the locals of this
    // call.
    listGrid->SetData<EventAchievementRewardListItem>(
        steps, [=](int32_t step, EventAchievementRewardListItem& line) { line.show(*event, *row, step); });
}

void EventAchievementRewardWindow::showTarget(EventDataInfo& event, const EventDataSchema& row) {
    const auto& steps = event.getRewardStepKeys();
    // The next step is the first one above rewardedDay, even if its reward is already due. With
    // steps 1, 3, 5 and rewardedDay 3 it is 5.
    const auto next = std::ranges::upper_bound(steps, row.rewardedDay);
    const auto units = next == steps.end()
                           ? EventDataInfo::Units()
                           : event.GetRewardItems(*next, EventDataInfo::IncludeRewardType::None);
    // This plain pointer is valid only as long as units holds the element. Without a unit the
    // label shows a progress of 0 with the default task type.
    const EventRewardItemUnit* const unit =
        units.empty() ? nullptr : units.front().get(); // none behind the last
    GUIHelper::setFormat(fmtTarget, EventDataManager::ConvertProgressUnitString(
                                        unit ? row.getProgressByPos(unit->pos) : 0,
                                        unit ? unit->achievementTaskType : AchievementTaskType{}));
}

} // namespace game
