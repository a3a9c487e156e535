/*
 * Reads one amount per skill type into a row and looks it up by the type's number.
 */
#include "data/pets/PetSkillLevelTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

const Amount& PetSkillLevelData::GetValue(PetSkillLevelType type) const {
    const auto column = static_cast<std::size_t>(type);
    // With six columns, MaxCount is place 6 and gets ZeroPoint, as does any type while the list is
    // empty.
    return column < typeAmounts.size() ? typeAmounts[column] : Amount::ZeroPoint;
}

bool PetSkillLevelData::cells(CSVCells& c) {
    c(id);
    c.multi(typeAmounts, static_cast<int32_t>(PetSkillLevelType::MaxCount),
            [&](Amount& amount) { c(amount, Amount::ZeroPoint); });
    return true;
}

void PetSkillLevelData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("typeAmounts", typeAmounts);
}

} // namespace game
