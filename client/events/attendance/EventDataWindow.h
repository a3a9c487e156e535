#pragma once

#include "client/events/pages/EventPagesWindow.h"

namespace game {

// The events that reward players for being there: attendance, log-ins, and their return.
class EventDataWindow : public EventPagesWindow {
public:
    static bool ConnectEventActiveTimeCheck(const EventDataInfo& event); // it is open at this hour

    COMPONENT

protected:
    bool lists(EventDataInfo& event) const override;
    std::string pageOf(EventDataInfo& event) const override;
    int32_t lastDue(const Row& row) const override;
    NotifyType badge() const override;
    bool beginsAnewEachHour() const override { return true; }
};

} // namespace game
