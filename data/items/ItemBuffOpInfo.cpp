/*
 * Works out what a buff of a worn item is worth. The base amount comes from the grade of the item,
 * grows with its strengthen level and tier, and shrinks when the wearer's level is too low or the
 * item is broken. The growth and the reductions come from loaded tables, so these must be there
 * before the first call.
 */
#include "data/items/ItemBuffOpInfo.h"

#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/abilities/AbilityCalcParameter.h"
#include "data/abilities/AbilityLevelValueTable.h"
#include "data/abilities/AbilityTierValueTable.h"
#include "data/framework/Data.h"
#include "data/items/GotchaEfficiencyTable.h"
#include "data/items/ItemData.h"
#include "sync/ISynchronizer.h"

namespace game {

const Amount& ItemBuffOpInfo::GetGradeAmount(GradeType grade) const {
    const std::size_t index = static_cast<std::size_t>(grade) - 1; // past any list for None
    return index < grades.size() ? grades[index] : amount;
}

// The growth rates of level and tier are added to each other, not multiplied. A base of 100 with
// rates of 0.2 and 0.1 and an efficiency of 0.5 gives 100 * 1.3 * 0.5 = 65.
Amount ItemBuffOpInfo::getAmount(int32_t levelPenalty, const ItemData& itemData, int32_t strengthen,
                                 int32_t tier, bool broken, const ItemBuffOpInfo& buf, bool debug) {
    if (strengthen < buf.minStrengthen) return Amount::ZeroPoint;
    const GradeType grade = itemData.GetAbilityGrade();
    const Amount& amount = buf.GetGradeAmount(grade);
    const float levelValue =
        Data::LoadedTable<AbilityLevelValueTable>().getValue(buf.abilityType, grade, strengthen);
    const float tierValue = Data::LoadedTable<AbilityTierValueTable>().getValue(buf.abilityType, grade, tier);
    float efficiency = 1;
    if (levelPenalty >= 1) {
        efficiency = Data::LoadedTable<GotchaEfficiencyTable>().GetEfficiency(buf.abilityType, levelPenalty);
    }
    float value = amount.val * ((levelValue + 1 + tierValue) * efficiency);
    if (debug) {
        Logger::Log(format("{0} {1} = {2} * ({3} + {4} + {5}) * {6}", buf.abilityType, value, amount.val, 1,
                           levelValue, tierValue, efficiency));
    }
    // Applied after the log line, which therefore shows the value of an unbroken item.
    if (broken) value *= Data::LoadedTable<AbilityCalcParameter>().args.DAMAGED_ITEM_ABILITYRATE;
    return Amount::SameType(amount, value);
}

void ItemBuffOpInfo::sync(ISynchronizer& s) {
    s.syncenum("abilityType", abilityType);
    s.sync("amount", amount);
    s.sync("grades", grades);
    s.sync("minStrengthen", minStrengthen);
}

} // namespace game
