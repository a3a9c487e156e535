/*
 * Reads, looks up and syncs rows that map each race to its own abilities. The CSV form gives one
 * ability per race, while the synced form carries a list of them.
 */
#include "data/abilities/AbilityDefinitionByRaceTypeTable.h"

#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

std::string AbilityDefinitionByRaceTypeData::GetDisplayKey(const RaceType& race) const {
    if (!displayKey.empty()) return displayKey;
    const std::vector<MonsterAbilityType>& applied = GetAppliedAbilities(race);
    // The list is empty for a race that is not listed. The row's own ability then supplies the
    // name, as front() needs an element.
    return EnumUtil<MonsterAbilityType>::ToString(applied.empty() ? Id : applied.front());
}

const std::vector<MonsterAbilityType>& AbilityDefinitionByRaceTypeData::GetAppliedAbilities(
    const RaceType& race) const {
    // The method returns a reference, so the empty result must outlive the call.
    static const std::vector<MonsterAbilityType> none;
    const std::vector<MonsterAbilityType>* const applied = abilitiesByRaceType.find(race);
    return applied ? *applied : none;
}

bool AbilityDefinitionByRaceTypeData::Set(CSVLineReader& reader) {
    Id = AbilityDefinition::parseDefined(reader);
    if (Id == MonsterAbilityType::None) return false;
    displayKey = reader.ParseString();
    // After the key come pairs of race and ability, up to the first race that reads as None. If a
    // race appears twice, the later pair replaces the earlier one.
    while (true) {
        const RaceType race = reader.ParseRaceType();
        if (race == RaceType::None) return true;
        abilitiesByRaceType[race] = {reader.ParseEnum(MonsterAbilityType::None)};
    }
}

void AbilityDefinitionByRaceTypeData::sync(ISynchronizer& s) {
    s.syncenum("Id", Id);
    s.sync("displayKey", displayKey);
    auto count = static_cast<int32_t>(abilitiesByRaceType.size());
    // The count goes ahead of the entries, as reading needs it to know how many follow.
    s.sync("cnt", count);
    // Shared by both directions, so that the order of fields within an entry cannot drift apart.
    const auto syncEntry = [&](RaceType& race, std::vector<MonsterAbilityType>& abilities) {
        s.sync("racetype", race);
        s.syncenum("abilities", abilities);
    };
    if (!s.reading()) {
        for (auto [race, abilities] : abilitiesByRaceType) syncEntry(race, abilities);
        return;
    }
    // Entries from before the read would otherwise remain among the new ones.
    abilitiesByRaceType.clear();
    for (; count > 0; --count) {
        RaceType race;
        std::vector<MonsterAbilityType> abilities;
        syncEntry(race, abilities);
        abilitiesByRaceType[race] = std::move(abilities);
    }
}

} // namespace game
