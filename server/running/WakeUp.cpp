#include "server/running/WakeUp.h"

#include <algorithm>

#include "engine/loop/MachineSleep.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/contests/Stakes.h"

namespace game {

void wakeUp(GameServer& server, double slept) {
    constexpr double isLong = 30;
    if (slept <= isLong) return;
    if (server.accounts.isOpen()) Stakes::stop(server);
    server.wire.hangUp();
}

// Where there are no areas one comes and goes.
static bool isInDungeon(const Player* player) {
    return player->battle && player->battle->course && player->battle->course->hasAreas();
}

void wakeUpAlone(GameServer& own, MachineSleep& sleep) {
    if (std::ranges::any_of(own.playing(), isInDungeon)) return;
    sleep.makeUp([&](double seconds) { wakeUp(own, seconds); });
}

} // namespace game
