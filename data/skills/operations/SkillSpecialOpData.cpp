#include "data/skills/operations/SkillSpecialOpData.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

Maybe<SkillSpecialOpData> SkillSpecialOpData::read(CSVLineReader& reader) {
    SkillSpecialOpData special;
    special.type = reader.ParseEnum(SpecialEffectType::None);
    special.args = reader.ParseFloatList();
    if (special.empty()) return {};
    return special;
}

void SkillSpecialOpData::write(CSVWriter& writer, const Maybe<SkillSpecialOpData>& special) {
    if (special.absent()) return writer.AddComma(2);
    writer.ParseEnum(special->type);
    writer.ParseFloatList(special->args);
}

void SkillSpecialOpData::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("args", args);
}

} // namespace game
