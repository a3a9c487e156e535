#include "data/skills/SkillTreeData.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

bool SkillTreeData::Set(CSVLineReader& reader) {
    raceType = reader.ParseRaceType();
    skillType = reader.ParseInt(-1);
    if (raceType == RaceType::None || skillType < 0) return false;
    reqLevel = reader.ParseInt(-1);
    lineType = reader.ParseEnum(LineType::Direct);
    midRate = reader.ParseFloat();
    reqSkills.clear();
    for (int32_t skill; (skill = reader.ParseInt(-1)) != -1;) reqSkills.push_back(skill);
    return true;
}

void SkillTreeData::Write(CSVWriter& writer) const {
    writer.ParseRaceType(raceType);
    writer.ParseInt(skillType);
    writer.ParseInt(reqLevel);
    writer.ParseEnum(lineType);
    writer.ParseFloat(midRate);
    for (const int32_t skill : reqSkills) writer.ParseInt(skill);
}

void SkillTreeData::sync(ISynchronizer& s) {
    s.sync("raceType", raceType);
    s.sync("skillType", skillType);
    s.sync("reqLevel", reqLevel);
    s.syncenum("lineType", lineType);
    s.sync("midRate", midRate);
    s.sync("reqSkills", reqSkills);
}

} // namespace game
