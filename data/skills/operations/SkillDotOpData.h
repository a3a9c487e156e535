#pragma once

#include "core/containers/Maybe.h"
#include "core/values/Amount.h"
#include "data/abilities/AttributeType.h"

namespace game {

class CSVCells;
class ISynchronizer;

// The damage that an operation does over time, or what it heals.
class SkillDotOpData {
public:
    AttributeType attrType = AttributeType::NoDamage; // Physical, a magic one or Heal
    Amount dmgRate = Amount::ZeroPoint; // each time, as a SkillDamageOpData or SkillHealOpData has it
    float duration = 0;                 // seconds
    int32_t count = 0;                  // how many times in all
    bool customEffect = false;          // shows the operation's own effect

    // 5 cells. Absent without an attribute.
    bool cells(CSVCells& c);

    bool empty() const { return attrType == AttributeType::NoDamage; }

    void sync(ISynchronizer& s);
};

} // namespace game
