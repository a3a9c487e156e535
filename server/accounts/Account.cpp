/*
 * Syncs the account's own fields and its characters, and gathers whether any of its states were
 * asked for.
 */
#include "server/accounts/Account.h"

#include "records/base/SyncRows.h"
#include "state/TeamInfo.h"

namespace game {

void Account::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("guestDevice", guestDevice);
    syncRows(s, "teams", teams);
    s.sync("lastTeam", lastTeam);
}

bool Account::takeAsked() {
    bool asked = states.takeAsked();
    // The states of every character are asked, even after one has said true; a short-circuiting
    // "or" would skip the rest.
    for (auto& [teamId, states] : ofCharacters) asked |= states.takeAsked();
    return asked;
}

} // namespace game
