/*
 * Reads ability changes from CSV, where each ability stands before its amount, and syncs a single
 * one as those two values.
 */
#include "data/states/SkillBuffUnit.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

void SkillBuffUnit::pair(CSVCells& c, List<SkillBuffUnit>& units) {
    c.multi(units, 2, [&](SkillBuffUnit& unit) {
        c(unit.abilityType);
        c(unit.amount);
        return !unit.empty();
    });
}

void SkillBuffUnit::sync(ISynchronizer& s) {
    s.syncenum("abilityType", abilityType);
    s.sync("amount", amount);
}

} // namespace game
