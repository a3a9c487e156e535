#pragma once

#include "client/events/buttons/WithEventButton.h"
#include "messages/events/BringBack.h"
#include "state/events/BringBackEventHandlerBase.h"

namespace game {

// An event that gives back destroyed things of one kind.
class BringBackEventHandler : public WithEventButton<BringBackEventHandlerBase> {
public:
    void OpenUI() override;

    NetMsg::BringBackSubType kind() const { return NetMsg::BringBackSubType(GetBringBackType()); }
    int32_t used() const; // how often the player has done it
    bool hasMore() const { return used() < GetMaxCount(); }
};

} // namespace game
