/*
 * Reads and synchronizes one amount of healing; for 0 or a negative amount cells returns false.
 */
#include "data/skills/operations/SkillHealOpData.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool SkillHealOpData::cells(CSVCells& c) {
    c(amount);
    return !empty();
}

void SkillHealOpData::sync(ISynchronizer& s) {
    s.sync("amount", amount);
}

} // namespace game
