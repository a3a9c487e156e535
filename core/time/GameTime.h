#pragma once

#include <atomic>
#include <cstdint>

namespace game {

// The clock of the battle protocol, in ticks of 100 ns: it follows the game server's tick, so that the times
// the server sends can be compared with now. The local tick is the one of TimeUtil::Now. All threads may ask.
class GameTime {
public:
    static constexpr int64_t TicksPerSec = 10'000'000;
    static constexpr int64_t skillReadyTicks = 1'000'000;
    static constexpr float skillReadyDuration = 0.1f;

    // Whether a server tick has arrived in this log-in.
    static std::atomic<bool> isSynced;

    // The server's tick in answer to a request that left at a local tick: it counts as taken halfway between
    // that moment and now.
    static void SetServerTick(int64_t gameTick, int64_t sentLocalTick);
    // Replaces the server's tick alone, as of the last synchronisation.
    static void SetServerTick(int64_t gameTick);
    static void Logout() { isSynced = false; }

    static int64_t GetGameTick();
    static int64_t GetLocalTick();
    // Both without the shift that tools have given the clock.
    static int64_t GetRealGameTick();
    static int64_t GetRealLocalTick();
    // Moves the game clock back.
    static void AddTestLocalTick(int64_t t);

    static int64_t SecondToTicks(int64_t sec) { return sec * TicksPerSec; }
    static uint32_t TicksToSecond(int64_t ticks) { return static_cast<uint32_t>(ticks / TicksPerSec); }
    static float ticksToSec(int64_t ticks);
    static int64_t secToTicks(float sec);
    static int64_t tickIn(float sec) { return GetGameTick() + secToTicks(sec); } // the game tick by then
};

} // namespace game
