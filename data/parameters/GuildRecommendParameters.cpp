/*
 * Passes the limits and bonuses used for recommending guilds through a synchronizer, one named
 * integer at a time, without changing or checking them.
 */
#include "data/parameters/GuildRecommendParameters.h"

#include "sync/ISynchronizer.h"

namespace game {

void GuildRecommendParameters::sync(ISynchronizer& s) {
    s.sync("createLimit", createLimit);
    s.sync("joinLimit", joinLimit);
    s.sync("attendanceLimit", attendanceLimit);
    s.sync("joinBonus", joinBonus);
    s.sync("attendanceBonus", attendanceBonus);
    s.sync("raidBonus", raidBonus);
}

} // namespace game
