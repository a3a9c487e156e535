#include "data/items/GotchaEfficiencyTable.h"

#include "core/containers/ContainerExtention.h"
#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

bool GotchaEfficiencyData::Set(CSVLineReader& reader) {
    constexpr std::size_t mostCells = 200;
    type = reader.ParseEnum(MonsterAbilityType::None);
    if (type == MonsterAbilityType::None) return false;
    while (efficiencies.size() < mostCells) {
        const float efficiency = reader.ParseFloat();
        if (efficiency == 0) break;
        efficiencies.push_back(efficiency);
    }
    return true;
}

void GotchaEfficiencyData::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("efficiencies", efficiencies);
}

float GotchaEfficiencyTable::GetEfficiency(MonsterAbilityType abilityType, int32_t levelDiff) const {
    const GotchaEfficiencyData* row = Get(abilityType);
    if (!row) row = Get(MonsterAbilityType::None);
    return row ? ContainerExtention::GetClamp(row->efficiencies, levelDiff) : 1;
}

} // namespace game
