#pragma once

#include "client/events/buttons/WithEventButton.h"
#include "state/events/EventGameHandlerRandomPickBase.h"

namespace game {

// A game of cards: its button beside the battle opens the window with this very game.
class EventGameHandlerRandomPick : public WithEventButton<EventGameHandlerRandomPickBase> {
public:
    uint32_t GetSubType() const override { return info->subType; }

    void OpenUI() override;
    int32_t waiting() const override; // tickets that he has
};

} // namespace game
