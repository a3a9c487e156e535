/*
 * Tells the shared events window which events belong here, which page each one gets, and which
 * badge stands for them. Only the type of an event decides whether it is listed, while its first
 * task alone picks the page.
 */
#include "client/events/steps/EventAchievementWindow.h"

#include "client/news/NotifierManager.h"
#include "client/news/events/EventDataManager.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(EventAchievementWindow, EventPagesWindow)

bool EventAchievementWindow::lists(EventDataInfo& event) const {
    return event.eventType == EventDataType::Achievement;
}

// Task types without a page of their own share the level-up page.
std::string EventAchievementWindow::pageOf(EventDataInfo& event) const {
    switch (event.getFirstAchievementTaskType()) {
        case AchievementTaskType::KillMonster:
            return "EventAchievementWindow_Kill";
        case AchievementTaskType::GuildRaidReward:
            return "EventAchievementWindow_RaidReward";
        case AchievementTaskType::ItemGet:
            return "EventAchievementWindow_ItemGet";
        default:
            return "EventAchievementWindow_Levelup";
    }
}

// Asks for the same value by which the rows light their lines, so both agree on the last due step.
int32_t EventAchievementWindow::lastDue(const Row& row) const {
    return EventDataManager::Instance->getAchievementRewardAbleUnit(row.get()).getRewardAbleLastStep();
}
NotifyType EventAchievementWindow::badge() const {
    return NotifyType::EventAchievement;
}

} // namespace game
