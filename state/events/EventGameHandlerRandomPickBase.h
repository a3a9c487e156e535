#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "state/events/EventDataHandlerBase.h"

namespace game {

// An event in which players pick cards. RandomPickTable has its rules.
class EventGameHandlerRandomPickBase : public EventDataHandlerBase {
public:
    uint32_t GetSubType() const { return info->subType; }
    static int32_t GetTicketId();
    static int32_t GetMaxPlayCount();
    static int32_t GetMaxDoubleChances();
    static int32_t Multiplier();
    static int32_t GetMaxCardLimitCount();
    // Among how many a card that is risked has to be found again, in an event with so many.
    static int32_t cardsAtRisk(std::size_t all);

    // What the cards of a step hold, for as many cards as there may be.
    EventDataInfo::Units GetRewardItems(int32_t num) const;
    // The ids of those of step 0. False when one has none; the list then ends before it.
    bool TryGetItemIds(std::vector<int32_t>& itemIds) const;

protected:
    void OnEventActivated() override {}
    void OnEventDeactivated() override {}
    void OnEventInfoChanged() override {}
};

} // namespace game
