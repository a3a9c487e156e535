#include "data/skills/levels/SkillLevelValueData.h"

#include <algorithm>

#include "data/skills/SkillData.h"
#include "sync/ISynchronizer.h"

namespace game {

std::shared_ptr<SkillData> SkillLevelValueData::SetToSkillData(const SkillData& data, int32_t level) const {
    std::shared_ptr<SkillData> copy = data.Clone();
    copy->_skillLevel = static_cast<uint8_t>(std::max(level, 1));
    return copy;
}

void SkillLevelValueData::sync(ISynchronizer& s) {
    s.sync("raceType", raceType);
    s.sync("skillType", skillType);
}

} // namespace game
