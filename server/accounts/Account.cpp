#include "server/accounts/Account.h"

#include "records/base/SyncRows.h"

namespace game {

void Account::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("guestDevice", guestDevice);
    syncRows(s, "teams", teams);
    s.sync("lastTeam", lastTeam);
    s.sync("purchases", purchases);
}

} // namespace game
