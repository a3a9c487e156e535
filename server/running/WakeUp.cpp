#include "server/running/WakeUp.h"

#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/contests/Stakes.h"

namespace game {

void wakeUp(GameServer& server, double slept) {
    constexpr double isLong = 30;
    if (slept <= isLong) return;
    if (server.accounts.isOpen()) Stakes::stop(server);
    server.wire.hangUp();
}

} // namespace game
