#pragma once

#include "core/generic/Enum.h"
#include "data/abilities/MonsterAbilityType.h"

namespace game {

class MonsterAbilityContext;

GAME_ENUM(ParameterCalcType, Sum, Max)

// A value that follows from up to three abilities of a unit, each with its factor.
class ParamCalcInfo {
public:
    ParameterCalcType calcType = ParameterCalcType::Sum;
    MonsterAbilityType refAbility1 = MonsterAbilityType::None;
    MonsterAbilityType refAbility2 = MonsterAbilityType::None;
    MonsterAbilityType refAbility3 = MonsterAbilityType::None;
    float param1 = 0;
    float param2 = 0;
    float param3 = 0;

    // Their sum, or the largest one of them and 0.
    float calcResult(const MonsterAbilityContext& context) const;
    ParamCalcInfo Clone() const { return *this; }
};

} // namespace game
