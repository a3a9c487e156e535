#pragma once

#include <cstdint>
#include <functional>

#include "client/ui/tabs/TabMenu.h"
#include "data/events/EventDataType.h"

namespace game {

// The tab of a running event: its title, and a badge while something waits there.
class EventDataTab : public TabMenu {
public:
    uint64_t eventId = 0;

    // Games are found by their type, all others without one. Nothing happens for an event that does not run.
    void Set(uint64_t newEventId, bool isSelected, std::function<void(uint64_t eventId)> onSelected,
             EventDataType eventDataType = EventDataType::None);
    COMPONENT
};

} // namespace game
