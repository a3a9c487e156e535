#pragma once

#include <memory>
#include <vector>

#include "client/net/GameRequest.h"
#include "engine/objects/Component.h"

namespace game {

// Beside the own connection of a GameClient: no reply comes to requests whose connection has ended, and to
// those of an earlier sign-in. Who waits for one hears of it once, in the next frame, as of a time-out.
class LostRequests : public Component {
public:
    // Both callbacks know from then on that one of them was called.
    void watch(GameRequestCallback& callback, ErrorCallback& onErr);
    void loseAll();

    int frameOrder() const override;
    void onFrame() override;

private:
    using Waiter = std::shared_ptr<ErrorCallback>; // none once he has heard
    std::vector<Waiter> waiting_, lost_;
};

} // namespace game
