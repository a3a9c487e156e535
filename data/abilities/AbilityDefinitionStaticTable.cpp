#include "data/abilities/AbilityDefinitionStaticTable.h"

#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

bool AbilityDefinitionStaticData::Set(CSVLineReader& reader) {
    const auto parseAbility = [&] { return reader.ParseEnum(MonsterAbilityType::None); };
    Id = parseAbility();
    if (Id == MonsterAbilityType::None) return false;
    displayKey = reader.ParseString();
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
