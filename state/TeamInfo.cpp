#include "state/TeamInfo.h"

#include <algorithm>

namespace game {

int32_t TeamInfo::getSkillPoint() const {
    return std::max(level() - skillInfo.GetTotalUsedSkillPoints(), 0);
}

} // namespace game
