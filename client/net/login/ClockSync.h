#pragma once

#include "client/net/GameClient.h"
#include "messages/login/TimeSync.h"

namespace game {

// Brings the game's clock in line with that of the server, by three exchanges one after the other.
class ClockSync : public Object {
public:
    // False when the server does not answer.
    static Task<bool> run(Ref<GameClient> client);
    // Sets all clocks by this answer.
    static void follow(const NetMsg::TimeSync::Result& answer);

private:
    // On a slow line each answer comes when nobody waits for it any more.
    void onTimeSync(const NetMsg::TimeSync::Result& answer) {
        follow(answer);
        ++done_;
    }

    int32_t done_ = 0;
};

} // namespace game
