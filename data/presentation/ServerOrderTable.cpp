/*
 * Syncs the order of servers and finds the one to offer first.
 */
#include "data/presentation/ServerOrderTable.h"

#include "sync/ISynchronizer.h"

namespace game {

void ServerOrderData::sync(ISynchronizer& s) {
    // The key differs from the member's name.
    s.sync("server", id);
    s.sync("order", order);
}

const ServerOrderData* ServerOrderTable::GetPriorityServer() const {
    for (const ServerOrderData* server : GetAll()) {
        if (server->order == 1) return server;
    }
    return nullptr;
}

} // namespace game
