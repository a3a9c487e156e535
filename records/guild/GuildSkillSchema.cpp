/*
 * Passes the skill's type, then its level, to the synchronizer.
 */
#include "records/guild/GuildSkillSchema.h"

#include "sync/ISynchronizer.h"

namespace game {

void GuildSkillSchema::sync(ISynchronizer& s) {
    s.sync("skillType", skillType);
    s.sync("level", level);
}

} // namespace game
