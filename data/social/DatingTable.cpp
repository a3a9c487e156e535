/*
 * Syncs the dating rules with their buff steps field by field and supplies the steps that a table
 * starts out with.
 */
#include "data/social/DatingTable.h"

#include "sync/ISynchronizer.h"

namespace game {

void DatingBuff::sync(ISynchronizer& s) {
    s.sync("level", level);
    s.syncenum("stateType", stateType);
    s.sync("units", units);
    s.sync("duration", duration);
}

std::vector<DatingBuff> DatingTable::defaultBuffs() {
    using enum MonsterAbilityType;
    // The steps differ in level, state and ability alone: either one adds 3 points for 30 seconds.
    const auto step = [](int32_t level, MonsterStateType state, MonsterAbilityType ability) {
        return DatingBuff{level, state, {SkillBuffUnit{ability, Amount::Point(3)}}, 30};
    };
    return {step(5, MonsterStateType::DropBoxMoveSpeed, MoveSpeed),
            step(100, MonsterStateType::DropBoxAttackSpeed, AttackSpeed)};
}

// recommendationCooltime takes no part here, so reading leaves it as it was.
void DatingTable::doSync(ISynchronizer& s) {
    s.checkVersion(1);
    s.sync("datingBuffs", datingBuffs);
    s.sync("duration", duration);
    s.sync("recommendationCount", recommendationCount);
    s.sync("buffSkillId", buffSkillId);
}

} // namespace game
