/*
 * Reads a state from its table cells, passes it through a synchronizer and tells whether it would
 * change anything for its holder. NoState and None differ: NoState means that there is no part at
 * all, while None is a part that can still bring a shield, buff units or a state for attackers.
 */
#include "data/skills/operations/SkillAbnormalStateOpData.h"

#include <algorithm>

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool SkillAbnormalStateOpData::cells(CSVCells& c) {
    c(abnormalStateType2, MonsterStateType::NoState);
    c(isGood);
    c(successChance);
    c(eventType);
    c(keepTime);
    c(shieldType, ShieldType::All);
    c(shieldAmount);
    c(onBeAttackedStateType);
    c(onBeAttackedStateDuration);
    // The 9 cells above and 4 for the pair make up the 13.
    SkillBuffUnit::pair(c, units);
    return !empty();
}

// With None and no shield, an empty list of units gives true, and so do units of amount 0. A unit
// of -5 gives false, since a loss is a change too. NoState also gives false.
bool SkillAbnormalStateOpData::isEmptyEffect() const {
    const auto changesNothing = [](const SkillBuffUnit& unit) { return unit.amount.val == 0; };
    return abnormalStateType2 == MonsterStateType::None && shieldAmount->val <= 0 &&
           onBeAttackedStateType == MonsterStateType::None && std::ranges::all_of(units, changesNothing);
}

void SkillAbnormalStateOpData::sync(ISynchronizer& s) {
    s.syncenum("abnormalStateType2", abnormalStateType2);
    s.sync("successChance", successChance);
    s.syncenum("keepType", eventType);
    s.sync("eventCount", eventCount);
    s.sync("keepTime", keepTime);
    s.syncenum("shieldType", shieldType);
    s.sync("shieldAmount", shieldAmount);
    s.sync("isGood", isGood);
    s.syncenum("onBeAttackedStateType", onBeAttackedStateType);
    s.sync("onBeAttackedStateDuration", onBeAttackedStateDuration);
    s.sync("units", units);
}

} // namespace game
