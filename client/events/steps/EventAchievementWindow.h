#pragma once

#include "client/events/pages/EventPagesWindow.h"

namespace game {

// The events in which players do something, and get a reward for each step of it.
class EventAchievementWindow : public EventPagesWindow {
public:
    COMPONENT

protected:
    bool lists(EventDataInfo& event) const override;
    std::string pageOf(EventDataInfo& event) const override;
    int32_t lastDue(const Row& row) const override;
    NotifyType badge() const override;
};

} // namespace game
