/*
 * Estimates the server's clock as the local tick plus a stored difference. Changes to the
 * reference pair go through changeReference, which recomputes serverAhead under the lock, while
 * readers load that one atomic.
 */
#include "core/time/GameTime.h"

#include <mutex>

#include "core/time/TimeUtil.h"

namespace game {

namespace {

// The server's tick and the local tick of one moment.
struct Reference {
    int64_t gametick = 0;
    int64_t localtick = 0;
};

std::mutex referenceLock;
Reference reference;
std::atomic<int64_t> serverAhead = 0; // the difference of both, which readers need no lock for

template <class Change>
void changeReference(Change change) {
    const std::lock_guard lock(referenceLock);
    change();
    serverAhead = reference.gametick - reference.localtick;
}

} // namespace

std::atomic<bool> GameTime::isSynced = false;

void GameTime::SetServerTick(int64_t gameTick, int64_t sentLocalTick) {
    const int64_t now = GetLocalTick();
    // Sent at 100 and answered at 300, the server's tick is paired with local tick 200.
    changeReference([&] { reference = {gameTick, sentLocalTick + (now - sentLocalTick) / 2}; });
    isSynced = true;
}

void GameTime::SetServerTick(int64_t gameTick) {
    // Leaves isSynced and the local tick as they are.
    changeReference([&] { reference.gametick = gameTick; });
}

int64_t GameTime::GetGameTick() {
    return GetLocalTick() + serverAhead;
}

int64_t GameTime::GetLocalTick() {
    return TimeUtil::GetCurrentTick();
}

int64_t GameTime::GetRealGameTick() {
    return GetRealLocalTick() + serverAhead;
}

int64_t GameTime::GetRealLocalTick() {
    return GetLocalTick() - TimeUtil::GetTickProvider()->GetTestTick();
}

void GameTime::AddTestLocalTick(int64_t t) {
    // A later reference.localtick makes serverAhead smaller by t. The next synchronisation with a
    // sent tick overwrites this shift.
    changeReference([&] { reference.localtick += t; });
}

float GameTime::ticksToSec(int64_t ticks) {
    // Divides in double, as a float would round large tick counts before the division.
    return static_cast<float>(static_cast<double>(ticks) / TicksPerSec);
}

int64_t GameTime::secToTicks(float sec) {
    return TimeUtil::SecondsToTicks(sec);
}

} // namespace game
