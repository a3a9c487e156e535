#include "data/skills/operations/SkillHealOpData.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

Maybe<SkillHealOpData> SkillHealOpData::read(CSVLineReader& reader) {
    const SkillHealOpData heal{reader.ParseAmount()};
    if (heal.empty()) return {};
    return heal;
}

void SkillHealOpData::write(CSVWriter& writer, const Maybe<SkillHealOpData>& heal) {
    writer.ParseAmount(heal.present(), [&] { return heal->amount; });
}

void SkillHealOpData::sync(ISynchronizer& s) {
    s.sync("amount", amount);
}

} // namespace game
