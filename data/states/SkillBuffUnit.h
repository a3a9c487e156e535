#pragma once

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "core/values/Amount.h"
#include "data/abilities/MonsterAbilityType.h"

namespace game {

class CSVCells;
class ISynchronizer;

// One ability change of a buff.
class SkillBuffUnit {
public:
    MonsterAbilityType abilityType = MonsterAbilityType::None;
    Amount amount;
    JSON_MEMBERS(abilityType, amount)

    // 4 cells, for two of them. One without an ability is left out. An empty amount is neither a point nor a
    // rate.
    static void pair(CSVCells& c, List<SkillBuffUnit>& units);

    bool empty() const { return abilityType == MonsterAbilityType::None; }

    void sync(ISynchronizer& s);

    bool operator==(const SkillBuffUnit&) const = default;
};

} // namespace game
