/*
 * Multiplies three abilities of a unit by their factors and returns the sum or the largest
 * product. An unused slot has the factor 0 and adds nothing.
 */
#include "battle/skills/ParamCalcInfo.h"

#include <algorithm>

#include "battle/abilities/MonsterAbilityContext.h"

namespace game {

float ParamCalcInfo::calcResult(const MonsterAbilityContext& context) const {
    const float values[] = {context.getAbility(refAbility1) * param1,
                            context.getAbility(refAbility2) * param2,
                            context.getAbility(refAbility3) * param3};
    switch (calcType) {
        case ParameterCalcType::Sum:
            return values[0] + values[1] + values[2];
        case ParameterCalcType::Max:
            // Products of -5, -2 and -8 give 0 here, where Sum gives -15.
            return std::max(0.0f, *std::ranges::max_element(values));
    }
    return 0;
}

} // namespace game
