/*
 * Keeps the values of one skill by level and applies them to copies of the skill. Set takes the
 * line that names the skill and drops earlier levels, Add takes one level from each further line,
 * and Write gives the lines back in the same layout.
 */
#include "data/skills/levels/SkillLevelValueData.h"

#include <algorithm>

#include "core/containers/ContainerExtention.h"
#include "core/log/Logger.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "data/skills/SkillData.h"
#include "data/skills/levels/SkillLevelValueSetters.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {
constexpr int32_t largestLevel = 30000; // the most entries that a list has in the table pack
}

std::shared_ptr<SkillData> SkillLevelValueData::SetToSkillData(const SkillData& data, int32_t level) const {
    level = std::max(level, 1);
    std::shared_ptr<SkillData> skill = data.Clone();
    // Level 3 is at index 2. At a gap or past the end there is nothing to apply, and the copy
    // keeps the values of data.
    if (const auto& setters = ContainerExtention::Get(settersByLevel, level - 1)) setters->Apply(*skill);
    skill->setSkillLevel(static_cast<uint8_t>(level));
    return skill;
}

bool SkillLevelValueData::Set(CSVLineReader& reader) {
    raceType = reader.ParseRaceType();
    if (raceType == RaceType::None) return false;
    skillType = reader.ParseInt();
    settersByLevel.clear();
    return true;
}

void SkillLevelValueData::Add(CSVLineReader& reader) {
    // Steps over the cells of race and skill, which Write leaves empty with AddComma(2).
    reader.Next();
    reader.Next();
    const int32_t level = reader.ParseInt();
    if (level == 0) return;
    if (level < 0 || level > largestLevel) {
        Logger::Error(format("[SkillLevelValueTable] {0} has no place for level {1}", GetId(), level));
        return;
    }
    auto setters = std::make_shared<SkillLevelValueSetters>();
    // Levels that were not given stay null: a first line for level 3 leaves null, null and its
    // setters. A repeated level replaces the earlier one.
    ContainerExtention::Set(settersByLevel, level - 1, setters);
    setters->Read(reader);
}

void SkillLevelValueData::Write(CSVWriter& writer) const {
    writer.ParseRaceType(raceType);
    writer.ParseInt(skillType);
    for (std::size_t i = 0; i < settersByLevel.size(); ++i) {
        writer.NextLine();
        writer.AddComma(2);
        writer.ParseInt(static_cast<int32_t>(i + 1));
        // A gap still gets a line with its level, but no values.
        if (settersByLevel[i]) settersByLevel[i]->Write(writer);
    }
}

void SkillLevelValueData::sync(ISynchronizer& s) {
    s.sync("raceType", raceType);
    s.sync("skillType", skillType);
    s.sync("settersByLevel", settersByLevel);
}

} // namespace game
