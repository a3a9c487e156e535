/*
 * Syncs one donation to a guild: its keys, the giver, the amount and the time.
 */
#include "records/guild/GuildDonateHistory.h"

#include "sync/ISynchronizer.h"

namespace game {

void GuildDonateHistory::doSync(ISynchronizer& s) {
    s.sync("Id", Id); // the keys travel twice
    s.sync("guildId", guildId);
    s.sync("teamId", teamId);
    s.sync("skylight", skylight);
    s.sync("time", time);
}

} // namespace game
