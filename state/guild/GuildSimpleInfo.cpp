/*
 * Hands the fields of a guild's short public description to a synchronizer, by name.
 */
#include "state/guild/GuildSimpleInfo.h"

#include "sync/ISynchronizer.h"

namespace game {

void GuildSimpleInfo::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("name", name);
    s.sync("level", level);
    s.sync("memberCount", memberCount);
    s.sync("mark", mark);
}

} // namespace game
