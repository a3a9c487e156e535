#pragma once

#include <vector>

#include "client/events/pages/EventPagesWindow.h"

namespace game {

class EventDataRewardListItem;
class ItemIconWidget;

// The page of an event that counts days: what each of them brings, and how long it goes on. Its template has
// a row for each week, or the cells of all days, or none.
class EventDataRewardWindow : public EventPage {
public:
    Ref<Label> fmtTitle, fmtEndDate, fmtMaxRewardDate_Normal;   // the last two may be absent
    std::vector<Ref<SceneObject>> sevenDayContainer;            // the weeks
    Ref<EventDataRewardListItem> templateNormal, templateLarge; // of a day, and of the last one of a week
    Ref<SceneObject> objDayContainerParent;                     // of the cells that are there already
    Ref<ItemIconWidget> todayIcon;                              // what is due, where days have no cells
    Ref<SceneObject> takenToday;                                // over it

    void initRewardWindow(uint64_t eventId) override;
    void DoInvalidate() override;
    COMPONENT

private:
    void buildListItem(EventDataInfo& event);
    void updateRemainTime(const EventDataInfo& event);
    void refreshRewards(EventDataInfo& event, const EventDataSchema& row);

    std::vector<Ref<EventDataRewardListItem>> rewards_; // by days, from the first
};

} // namespace game
