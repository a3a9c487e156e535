/*
 * Keeps an ability's values by grade, gathered from several CSV lines. Set reads the ability and
 * the first grade, and Add brings in one more grade for each further line.
 */
#include "data/abilities/AbilityGradeValueTable.h"

#include "core/containers/ContainerExtention.h"
#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

float AbilityGradeValueData::GetValue(GradeType grade, int32_t index) const {
    const AbilityValueSet* set = valuesByGrade.find(static_cast<int32_t>(grade));
    // The fallback is for a whole grade: one with a set of its own does not borrow single values
    // from None.
    if (!set) set = valuesByGrade.find(static_cast<int32_t>(GradeType::None));
    return set ? ContainerExtention::Get(set->values, index) : 0;
}

bool AbilityGradeValueData::Set(CSVLineReader& reader) {
    abilType = reader.ParseEnum(MonsterAbilityType::None);
    if (abilType == MonsterAbilityType::None) return false;
    addValues(reader);
    return true;
}

void AbilityGradeValueData::Add(CSVLineReader& reader) {
    // Steps over the ability's cell, which Set has already read from the first line.
    reader.Next();
    addValues(reader);
}

void AbilityGradeValueData::addValues(CSVLineReader& reader) {
    auto [grade, values] = AbilityValueSet::ReadValues(reader, valueCount_);
    valuesByGrade.add(static_cast<int32_t>(grade), std::move(values));
}

void AbilityGradeValueData::sync(ISynchronizer& s) {
    s.syncenum("abilType", abilType);
    // The key differs from the field's name, and renaming it would change the synced form.
    s.sync("idxByGrades", valuesByGrade);
}

} // namespace game
