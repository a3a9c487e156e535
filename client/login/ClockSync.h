#pragma once

#include "client/net/GameClient.h"
#include "messages/login/TimeSync.h"

namespace game {

// Brings the game's clock in line with that of the server, by three exchanges one after the other.
class ClockSync : public Object {
public:
    // Throws an Exception with a key of "errormsgs" when the connection is lost or the server does not
    // answer.
    static Routine run(Ref<GameClient> client);

private:
    void onTimeSync(const NetMsg::TimeSync::Result&) { ++done_; }

    int32_t done_ = 0;
};

} // namespace game
