/*
 * Reads and synchronizes damage whose attribute alone decides whether it exists: with NoDamage, a
 * rate of 1.5 is read, yet cells returns false.
 */
#include "data/skills/operations/SkillDamageOpData.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool SkillDamageOpData::cells(CSVCells& c) {
    c(attrType, AttributeType::NoDamage);
    c(dmgRate);
    c(bloodsuckingRate);
    c(blowaway);
    return !empty();
}

void SkillDamageOpData::sync(ISynchronizer& s) {
    s.syncenum("attrType", attrType);
    s.sync("dmgRate", dmgRate);
    s.sync("bloodsuckingRate", bloodsuckingRate);
    s.sync("blowaway", blowaway);
}

} // namespace game
