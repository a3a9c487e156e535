#include "data/states/SkillBuffUnit.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

Maybe<SkillBuffUnit> SkillBuffUnit::read(CSVLineReader& reader) {
    SkillBuffUnit unit;
    unit.abilityType = reader.ParseEnum(MonsterAbilityType::None);
    unit.amount = reader.ParseAmount(Amount());
    if (unit.empty()) return {};
    return unit;
}

void SkillBuffUnit::write(CSVWriter& writer, const Maybe<SkillBuffUnit>& unit) {
    writer.ParseSkillBuffOpInfo(unit);
}

std::vector<SkillBuffUnit> SkillBuffUnit::readPair(CSVLineReader& reader) {
    return reader.ParseMultiNotNull(2, [&] { return read(reader); });
}

void SkillBuffUnit::writePair(CSVWriter& writer, const List<SkillBuffUnit>& units) {
    writer.ParseMulti(2, units, [&](const Maybe<SkillBuffUnit>& unit) { write(writer, unit); });
}

void SkillBuffUnit::sync(ISynchronizer& s) {
    s.syncenum("abilityType", abilityType);
    s.sync("amount", amount);
}

} // namespace game
