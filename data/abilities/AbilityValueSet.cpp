/*
 * Reads a grade and then its values from one row, and returns the grade beside the set, which does
 * not keep it.
 */
#include "data/abilities/AbilityValueSet.h"

#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

std::pair<GradeType, AbilityValueSet> AbilityValueSet::ReadValues(CSVLineReader& reader, int32_t count) {
    const auto grade = reader.ParseEnum(GradeType::None);
    return {grade, {reader.ParseMulti(count, [&] { return reader.ParseFloat(); })}};
}

void AbilityValueSet::sync(ISynchronizer& s) {
    s.sync("values", values);
}

} // namespace game
