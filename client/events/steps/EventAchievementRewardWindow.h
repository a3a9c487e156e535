#pragma once

#include <vector>

#include "client/events/pages/EventPagesWindow.h"

namespace game {

// The page of such an event: what it is about, how far the player is, and its steps.
class EventAchievementRewardWindow : public EventPage {
public:
    Ref<Label> fmtTitle, fmtBody, fmtPeriod;
    Ref<Label> fmtTarget;      // how much he has done towards the next step; may be absent
    Ref<Label> hours;          // of each day in which that counts; empty when it does all day. May be absent
    Ref<SmartGrid> listGrid;   // EventAchievementRewardListItem
    Ref<SceneObject> emptyObj; // shown for an event without steps

    void initRewardWindow(uint64_t eventId) override;
    void DoInvalidate() override;
    COMPONENT

private:
    void showTarget(EventDataInfo& event, const EventDataSchema& row);
};

} // namespace game
