#pragma once

#include <map>
#include <vector>

#include "client/net/GameClient.h"
#include "messages/login/TimeSync.h"

namespace game {

// Brings the game's clock in line with that of the server, by three exchanges one after the other. Where one
// of the last was much slower than others there are more: the clock would be off by half of that.
class ClockSync : public Object {
public:
    // False when the server does not answer.
    static Task<bool> run(Ref<GameClient> client);
    // All clocks go by that answer from here on.
    static void follow(const NetMsg::TimeSync::Result& answer);

private:
    void ask(GameClient& client);
    // On a slow line each answer comes when nobody waits for it any more.
    void onTimeSync(const NetMsg::TimeSync::Result& answer);
    bool isOver() const;

    std::map<int64_t, double> askedAt_; // in real time, by the client's tick
    std::vector<double> took_;          // seconds until each answer
};

} // namespace game
