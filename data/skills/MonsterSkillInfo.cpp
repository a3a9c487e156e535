/*
 * Syncs a skill's number and then its level.
 */
#include "data/skills/MonsterSkillInfo.h"

#include "sync/ISynchronizer.h"

namespace game {

void MonsterSkillInfo::sync(ISynchronizer& s) {
    s.sync("skillType", skillType);
    s.sync("skillLevel", skillLevel);
}

} // namespace game
