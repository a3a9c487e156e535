#pragma once

#include "client/events/buttons/WithEventButton.h"
#include "state/events/BoardGameProgress.h"

namespace game {

// A board game: the button beside the battle opens it. Of several that run the first one has the button, and
// the window shows them all.
class EventGameHandlerZozeZizara : public WithEventButton<EventDataHandlerBase> {
public:
    BoardGameProgress progress() const; // of the player; for one call

    void OpenUI() override;
    int32_t waiting() const override; // 1 for a lap's rewards, and for the first roll of a day

protected:
    void OnEventActivated() override;
    void OnEventDeactivated() override;
    void OnEventInfoChanged() override;
};

} // namespace game
