#include "data/skills/operations/SkillDotOpData.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

Maybe<SkillDotOpData> SkillDotOpData::read(CSVLineReader& reader) {
    SkillDotOpData dot;
    dot.attrType = reader.ParseEnum(AttributeType::NoDamage);
    dot.dmgRate = reader.ParseAmount(Amount::ZeroPoint);
    dot.duration = reader.ParseFloat();
    dot.count = reader.ParseInt();
    dot.customEffect = reader.ParseBool();
    if (dot.empty()) return {};
    return dot;
}

void SkillDotOpData::write(CSVWriter& writer, const Maybe<SkillDotOpData>& dot) {
    if (dot.absent()) return writer.AddComma(5);
    writer.ParseEnum(dot->attrType);
    writer.ParseAmount(dot->dmgRate);
    writer.ParseFloat(dot->duration);
    writer.ParseInt(dot->count);
    writer.ParseBool(dot->customEffect);
}

void SkillDotOpData::sync(ISynchronizer& s) {
    s.syncenum("attrType", attrType);
    s.sync("dmgRate", dmgRate);
    s.sync("duration", duration);
    s.sync("count", count);
    s.sync("customEffect", customEffect);
}

} // namespace game
