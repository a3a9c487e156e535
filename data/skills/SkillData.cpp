#include "data/skills/SkillData.h"

#include "core/text/Format.h"
#include "sync/ISynchronizer.h"

namespace game {

std::string SkillData::MakeId(const RaceType& raceType, int32_t skillType) {
    return format("{0}.{1}", raceType, skillType);
}

void SkillData::sync(ISynchronizer& s) {
    s.sync("raceType", raceType);
    s.sync("skillType", skillType);
    s.sync("isDefaultSkill", isDefaultSkill);
}

} // namespace game
