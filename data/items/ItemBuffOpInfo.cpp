#include "data/items/ItemBuffOpInfo.h"

#include "sync/ISynchronizer.h"

namespace game {

const Amount& ItemBuffOpInfo::GetGradeAmount(GradeType grade) const {
    const std::size_t index = static_cast<std::size_t>(grade) - 1; // past any list for None
    return index < grades.size() ? grades[index] : amount;
}

void ItemBuffOpInfo::sync(ISynchronizer& s) {
    s.syncenum("abilityType", abilityType);
    s.sync("amount", amount);
    s.sync("grades", grades);
    s.sync("minStrengthen", minStrengthen);
}

} // namespace game
