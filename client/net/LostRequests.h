#pragma once

#include <memory>
#include <vector>

#include "client/net/GameRequest.h"
#include "engine/objects/Component.h"

namespace game {

// Ends requests that can get no reply any more, because their connection has ended or the player has signed
// in anew. Their error callbacks are called in the next frame, as after a time-out. It sits on the object of
// a GameClient.
class LostRequests : public Component {
public:
    // Wraps the callbacks of a request, so that it knows when one of them was called. The error callback is
    // called at most once.
    void watch(GameRequestCallback& callback, ErrorCallback& onErr);
    void loseAll();

    int frameOrder() const override;
    void onFrame() override;

private:
    using Waiter = std::shared_ptr<ErrorCallback>; // an empty function once the request has ended
    std::vector<Waiter> waiting_, lost_;
};

} // namespace game
