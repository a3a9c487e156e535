#include "data/skills/operations/SkillDamageOpData.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

Maybe<SkillDamageOpData> SkillDamageOpData::read(CSVLineReader& reader) {
    SkillDamageOpData damage;
    damage.attrType = reader.ParseEnum(AttributeType::NoDamage);
    damage.dmgRate = reader.ParseFloat();
    damage.bloodsuckingRate = reader.ParseFloat();
    damage.blowaway = reader.ParseBool();
    if (damage.empty()) return {};
    return damage;
}

void SkillDamageOpData::write(CSVWriter& writer, const Maybe<SkillDamageOpData>& damage) {
    if (damage.absent()) return writer.AddComma(4);
    writer.ParseEnum(damage->attrType);
    writer.ParseFloat(damage->dmgRate);
    writer.ParseFloat(damage->bloodsuckingRate);
    writer.ParseBool(damage->blowaway);
}

void SkillDamageOpData::sync(ISynchronizer& s) {
    s.syncenum("attrType", attrType);
    s.sync("dmgRate", dmgRate);
    s.sync("bloodsuckingRate", bloodsuckingRate);
    s.sync("blowaway", blowaway);
}

} // namespace game
