/*
 * Reads and syncs rows that give an ability a text key and one list of abilities for all races.
 */
#include "data/abilities/AbilityDefinitionStaticTable.h"

#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

bool AbilityDefinitionStaticData::Set(CSVLineReader& reader) {
    Id = AbilityDefinition::parseDefined(reader);
    if (Id == MonsterAbilityType::None) return false;
    displayKey = reader.ParseString();
    const auto parseAbility = [&] { return reader.ParseEnum(MonsterAbilityType::None); };
    // The list ends at the first None, so later cells are not read. Set adds to the list without
    // clearing it and therefore expects a fresh row.
    for (auto type = parseAbility(); type != MonsterAbilityType::None; type = parseAbility()) {
        appliedAbilities.push_back(type);
    }
    return true;
}

void AbilityDefinitionStaticData::sync(ISynchronizer& s) {
    s.syncenum("Id", Id);
    s.sync("displayKey", displayKey);
    s.syncenum("appliedAbilities", appliedAbilities);
}

} // namespace game
