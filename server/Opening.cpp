/*
 * Opens the shared accounts first, so that a failure there ends the start before the hash of the
 * tables is kept and the live events are fetched.
 */
#include "server/Opening.h"

#include "core/generic/Exception.h"
#include "data/framework/Data.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/LiveEvents.h"

namespace game {

void openAtOnce(GameServer& server) {
    try {
        server.accounts.shared();
    } catch (const InvalidOperationException&) {
        throw Exception("Another server has the accounts in " + server.folder.string());
    }
    tablesInForce.of(server).hash = Data::calcHash();
    LiveEvents::all(server);
}

} // namespace game
