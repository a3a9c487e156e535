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

int64_t toGameTick(int64_t localTick) {
    const std::lock_guard lock(referenceLock);
    return reference.gametick + (localTick - reference.localtick);
}

} // namespace

std::atomic<bool> GameTime::isSynced = false;

void GameTime::SetServerTick(int64_t gameTick, int64_t sentLocalTick) {
    const int64_t now = GetLocalTick();
    const std::lock_guard lock(referenceLock);
    reference = {gameTick, sentLocalTick + (now - sentLocalTick) / 2};
    isSynced = true;
}

void GameTime::SetServerTick(int64_t gameTick) {
    const std::lock_guard lock(referenceLock);
    reference.gametick = gameTick;
}

int64_t GameTime::GetGameTick() {
    return toGameTick(GetLocalTick());
}

int64_t GameTime::GetLocalTick() {
    return TimeUtil::GetCurrentTick();
}

int64_t GameTime::GetRealGameTick() {
    return toGameTick(GetRealLocalTick());
}

int64_t GameTime::GetRealLocalTick() {
    return GetLocalTick() - TimeUtil::GetTickProvider()->GetTestTick();
}

void GameTime::AddTestLocalTick(int64_t t) {
    const std::lock_guard lock(referenceLock);
    reference.localtick += t;
}

float GameTime::ticksToSec(int64_t ticks) {
    return static_cast<float>(static_cast<double>(ticks) / TicksPerSec);
}

int64_t GameTime::secToTicks(float sec) {
    return TimeUtil::SecondsToTicks(sec);
}

} // namespace game
