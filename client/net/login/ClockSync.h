#pragma once

#include "client/net/GameClient.h"
#include "messages/login/TimeSync.h"

namespace game {

// Brings the game's clock in line with that of the server, by three exchanges one after the other.
class ClockSync : public Object {
public:
    // False when the server does not answer.
    static Task<bool> run(Ref<GameClient> client);

private:
    void onTimeSync(const NetMsg::TimeSync::Result&) { ++done_; }

    int32_t done_ = 0;
};

} // namespace game
