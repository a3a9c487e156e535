/*
 * Reads and synchronizes damage or healing that comes in several portions.
 */
#include "data/skills/operations/SkillDotOpData.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool SkillDotOpData::cells(CSVCells& c) {
    c(attrType, AttributeType::NoDamage);
    c(dmgRate, Amount::ZeroPoint);
    c(duration);
    c(count);
    c(customEffect);
    // Tested after all 5 cells are read, so that the next part starts at its own cell even when
    // this one is absent.
    return !empty();
}

void SkillDotOpData::sync(ISynchronizer& s) {
    s.syncenum("attrType", attrType);
    s.sync("dmgRate", dmgRate);
    s.sync("duration", duration);
    s.sync("count", count);
    s.sync("customEffect", customEffect);
}

} // namespace game
