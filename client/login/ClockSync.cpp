/*
 * Exchanges time packets with the server until three were answered, one at a time. Each answer
 * raises done_, which ends the wait of that round.
 */
#include "client/login/ClockSync.h"

#include "engine/loop/FrameLoop.h"

namespace game {

constexpr int32_t exchanges = 3;
constexpr int32_t maxLost = 5;
constexpr double patience = 2; // seconds for each

Routine ClockSync::run(Ref<GameClient> client) {
    ClockSync sync;
    client->SubscribePacket(&sync, &ClockSync::onTimeSync, true);
    for (int32_t lost = 0; sync.done_ < exchanges;) {
        const int32_t count = sync.done_;
        const double end = FrameLoop::realTime() + patience;
        const auto isOver = [&] {
            return sync.done_ > count || FrameLoop::realTime() > end || !client ||
                   !client->IsConnected(false);
        };
        GameClient::DoTimeSync(*client, count);
        co_await until(isOver);
        // Checked before the timeout, so a broken connection isn't counted as a lost answer.
        if (!client || !client->IsConnected(false)) throw Exception("disconnected");
        // Losses add up over all rounds: four are borne, the fifth throws.
        if (sync.done_ == count && ++lost == maxLost) throw Exception("timeout");
    }
}

} // namespace game
