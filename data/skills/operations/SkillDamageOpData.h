#pragma once

#include "core/containers/Maybe.h"
#include "data/abilities/AttributeType.h"

namespace game {

class CSVCells;
class ISynchronizer;

// The damage that an operation does at once.
class SkillDamageOpData {
public:
    AttributeType attrType = AttributeType::NoDamage; // Physical or a magic one
    float dmgRate = 0;                                // the part of the caster's attack power
    float bloodsuckingRate = 0;                       // the part of the damage that heals the attacker
    bool blowaway = false;                            // whom it kills is blown away

    // 4 cells. Absent without an attribute.
    bool cells(CSVCells& c);

    bool empty() const { return attrType == AttributeType::NoDamage; }

    void sync(ISynchronizer& s);
};

} // namespace game
