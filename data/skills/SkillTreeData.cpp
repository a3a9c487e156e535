#include "data/skills/SkillTreeData.h"

#include "sync/ISynchronizer.h"

namespace game {

void SkillTreeData::sync(ISynchronizer& s) {
    s.sync("raceType", raceType);
    s.sync("skillType", skillType);
    s.sync("reqLevel", reqLevel);
}

} // namespace game
