#pragma once

#include <cstdint>
#include <functional>

#include "client/ui/tabs/TabMenu.h"

namespace game {

// The tab of a day of the premium pass: its title, and a badge while a step of it waits.
class EventPremiumPassTab : public TabMenu {
public:
    uint32_t targetDay = 0;

    void Set(uint32_t day, bool isSelected, std::function<void(uint32_t day)> onSelected);
    COMPONENT
};

} // namespace game
