#pragma once

#include <map>
#include <optional>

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
    struct Exchange {
        double took;     // seconds there and back
        double realTime; // in its middle, when the server's clock showed the tick
        int64_t serverTick, testTick;
    };

    // On a slow line each answer comes when nobody waits for it any more.
    void onTimeSync(const NetMsg::TimeSync::Result& answer);
    // Sets the clocks by the quickest exchange. While a field is loaded a frame may take seconds, and the
    // last answer has waited for as long.
    void settle() const;

    int32_t done_ = 0;
    std::map<int64_t, double> askedAt_; // in real time, by the client's tick
    std::optional<Exchange> best_;
};

} // namespace game
