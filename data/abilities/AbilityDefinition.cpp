#include "data/abilities/AbilityDefinition.h"

#include <map>
#include <mutex>

#include "core/generic/EnumUtil.h"
#include "data/abilities/AbilityDefinitionByRaceTypeTable.h"
#include "data/abilities/AbilityDefinitionStaticTable.h"
#include "data/framework/Data.h"

namespace game {

namespace {

template <class Table>
const IAbilityDefinition* findRow(MonsterAbilityType type) {
    const Table* const table = Data::GetTable<Table>();
    return table ? table->Get(type) : nullptr;
}

const IAbilityDefinition& single(MonsterAbilityType type) {
    static std::mutex lock;
    static std::map<MonsterAbilityType, AbilityDefinitionSingle> definitions;
    const std::lock_guard guard(lock);
    return definitions.try_emplace(type, type).first->second;
}

} // namespace

std::string AbilityDefinitionSingle::GetDisplayKey(const RaceType&) const {
    return EnumUtil<MonsterAbilityType>::ToString(abilities_.front());
}

const IAbilityDefinition& AbilityDefinition::GetDefinition(MonsterAbilityType type) {
    if (const auto* const row = findRow<AbilityDefinitionStaticTable>(type)) return *row;
    if (const auto* const row = findRow<AbilityDefinitionByRaceTypeTable>(type)) return *row;
    return single(type);
}

} // namespace game
