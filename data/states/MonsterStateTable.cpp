#include "data/states/MonsterStateTable.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

bool MonsterStateData::Set(CSVLineReader& reader) {
    type = reader.ParseEnum(MonsterStateType::None);
    if (type == MonsterStateType::None) return false;
    icon = reader.ParseTexture();
    abnormal = reader.ParseBool();
    stopAttack = reader.ParseBool();
    stopSkill = reader.ParseBool();
    stopMove = reader.ParseBool();
    pauseAni = reader.ParseBool();
    removeOnDeath = reader.ParseBool();
    rendererEffect = reader.ParseString();
    return true;
}

void MonsterStateData::Write(CSVWriter& writer) const {
    writer.ParseEnum(type);
    writer.ParseTexture(icon);
    writer.ParseBool(abnormal);
    writer.ParseBool(stopAttack);
    writer.ParseBool(stopSkill);
    writer.ParseBool(stopMove);
    writer.ParseBool(pauseAni);
    writer.ParseBool(removeOnDeath);
    writer.ParseString(rendererEffect);
}

void MonsterStateData::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("abnormal", abnormal);
    s.sync("stopAttack", stopAttack);
    s.sync("stopSkill", stopSkill);
    s.sync("stopMove", stopMove);
    s.sync("pauseAni", pauseAni);
    s.sync("icon", icon);
    s.sync("rendererEffect", rendererEffect);
    s.sync("removeOnDeath", removeOnDeath);
}

} // namespace game
