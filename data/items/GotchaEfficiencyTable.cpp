/*
 * Reads lists of efficiencies by ability and finds the one for a number of missing levels, with
 * fallbacks for abilities that have no row.
 */
#include "data/items/GotchaEfficiencyTable.h"

#include <algorithm>
#include <ranges>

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
        // A 0 ends the list, so it cannot be an efficiency itself.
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
    const auto efficiencyOf = [=](const GotchaEfficiencyData* row) {
        // The difference is the index, held within the list: with three values, a difference of 5
        // takes the third.
        return ContainerExtention::GetClamp(row->efficiencies, levelDiff);
    };
    if (const auto* const row = Get(abilityType)) return efficiencyOf(row);
    if (const auto* const others = Get(MonsterAbilityType::None)) return efficiencyOf(others);
    if (abilityType != MonsterAbilityType::None || GetAll().empty()) return 1;
    // Rows that give 0.8 and 0.5 at this difference make 0.5 for the whole item.
    return std::ranges::min(GetAll() | std::views::transform(efficiencyOf));
}

} // namespace game
