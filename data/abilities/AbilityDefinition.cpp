/*
 * Resolves an ability to the definition that says what it stands for. The lookup asks two data
 * tables in turn and falls back on prebuilt single definitions, so callers get a reference and
 * need no null check. The tables' rows use parseDefined to read their own key.
 */
#include "data/abilities/AbilityDefinition.h"

#include <memory>

#include "core/generic/ArrayByEnum.h"
#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "data/abilities/AbilityDefinitionByRaceTypeTable.h"
#include "data/abilities/AbilityDefinitionStaticTable.h"
#include "data/csv/CSVLineReader.h"
#include "data/framework/Data.h"

namespace game {

namespace {

// A table that is not there counts as one without a matching row, so the lookup simply moves on.
template <class Table>
const IAbilityDefinition* findRow(MonsterAbilityType type) {
    const Table* const table = Data::GetTable<Table>();
    return table ? table->Get(type) : nullptr;
}

const IAbilityDefinition& single(MonsterAbilityType type) {
    using Definitions = ArrayByEnum<MonsterAbilityType, std::unique_ptr<const AbilityDefinitionSingle>>;
    // Made on the first call, one for each enum value, and kept until the program ends, so the
    // returned references stay valid.
    static const Definitions definitions = [] {
        Definitions made;
        for (const MonsterAbilityType each : EnumUtil<MonsterAbilityType>::GetValues()) {
            made.SetValue(each, std::make_unique<AbilityDefinitionSingle>(each));
        }
        return made;
    }();
    // The check comes before the array access, as a number outside the enum has no slot.
    return *definitions.GetValue(Definitions::HasValue(type) ? type : MonsterAbilityType::None);
}

} // namespace

std::string AbilityDefinitionSingle::GetDisplayKey(const RaceType&) const {
    return EnumUtil<MonsterAbilityType>::ToString(abilities_.front());
}

const IAbilityDefinition& AbilityDefinition::GetDefinition(MonsterAbilityType type) {
    // The order matters: a row here hides one for the same ability in the table by race.
    if (const auto* const row = findRow<AbilityDefinitionStaticTable>(type)) return *row;
    if (const auto* const row = findRow<AbilityDefinitionByRaceTypeTable>(type)) return *row;
    return single(type);
}

MonsterAbilityType AbilityDefinition::parseDefined(CSVLineReader& reader) {
    try {
        return reader.ParseEnum(MonsterAbilityType::None);
    } catch (const FormatException& e) {
        // The log gives the place of the bad cell. Returning None makes the callers' Set return
        // false, just as for a cell that says None.
        Logger::Error(format("[{0}] {1}", reader.ResrcPosition(), e.what()));
        return MonsterAbilityType::None;
    }
}

} // namespace game
