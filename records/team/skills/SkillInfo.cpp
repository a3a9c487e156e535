/*
 * Keeps learned levels in two shapes: skills in a dictionary keyed by an eight-bit type, masteries
 * in a list whose index is the type. The setters narrow their input to fit, the totals and
 * visitors walk the containers, and sync passes both whole. A level of 0 means not learned,
 * whether or not an entry exists for it.
 */
#include "records/team/skills/SkillInfo.h"

#include "core/containers/ContainerExtention.h"
#include "core/log/Logger.h"
#include "data/framework/Data.h"
#include "data/parameters/SettingsTable.h"
#include "records/team/skills/MasterySchema.h"
#include "records/team/skills/SkillSchema.h"

namespace game {

namespace {

constexpr int32_t lastMasteryType = 29999; // a list of more than 30000 could not be read back

} // namespace

SkillInfo::SkillInfo(const std::vector<std::shared_ptr<SkillSchema>>& skills,
                     const std::vector<std::shared_ptr<MasterySchema>>& masteries) {
    // Goes through the setters so that rows get the same narrowing and range check as later
    // changes. If a type occurs twice, the later row wins.
    for (const auto& skill : skills) SetSkillLevel(skill->subId, skill->level);
    for (const auto& mastery : masteries) SetMasteryLevel(mastery->subId, mastery->level);
}

uint8_t SkillInfo::GetSkillLevel(int32_t skillType) const {
    return ContainerExtention::Get(skillLevels, static_cast<uint8_t>(skillType), uint8_t{0});
}

void SkillInfo::SetSkillLevel(int32_t skillType, int32_t lv) {
    // The cast keeps the low eight bits, so type 260 lands on the entry of type 4. GetSkillLevel
    // casts alike, or it would miss what was stored here. Level 0 is stored, not erased.
    skillLevels[static_cast<uint8_t>(skillType)] = static_cast<uint8_t>(lv);
}

uint8_t SkillInfo::GetMasteryLevel(int32_t masteryType) const {
    return ContainerExtention::Get(masteryLevels, masteryType);
}

void SkillInfo::SetMasteryLevel(int32_t masteryType, int32_t lv) {
    // Checked before the cast to an unsigned index, where a negative type would become a huge size
    // for the resize.
    if (masteryType < 0 || masteryType > lastMasteryType) {
        Logger::Error(format("Invalid mastery type {0}", masteryType));
        return;
    }
    const auto index = static_cast<std::size_t>(masteryType);
    // The list grows just far enough and the gap is filled with 0. Setting type 5 in an empty list
    // gives six entries, of which 0 to 4 count as not learned.
    if (index >= masteryLevels.size()) masteryLevels.resize(index + 1);
    masteryLevels[index] = static_cast<uint8_t>(lv);
}

int32_t SkillInfo::GetTotalSkillLevel() const {
    int32_t total = 0;
    for (const auto& [type, level] : skillLevels) total += level;
    return total;
}

int32_t SkillInfo::GetTotalMasteryLevel() const {
    int32_t total = 0;
    for (const uint8_t level : masteryLevels) total += level;
    return total;
}

int32_t SkillInfo::GetTotalUsedSkillPoints() const {
    const auto& settings = Data::LoadedTable<SettingsTable>();
    int32_t total = 0;
    // The settings are asked per skill with its level, and the results are added up; the levels
    // are not summed first.
    for (const auto& [type, level] : skillLevels) total += settings.getTotalUsedSkill(level);
    return total;
}

int32_t SkillInfo::GetTotalUsedMasteryPoints() const {
    const auto& settings = Data::LoadedTable<SettingsTable>();
    int32_t total = 0;
    for (const uint8_t level : masteryLevels) total += settings.getTotalUsedMastery(level);
    return total;
}

void SkillInfo::ForEachSkill(const Visitor& func) const {
    for (const auto& [type, level] : skillLevels) {
        // An entry set back to 0 stays in the dictionary, so it has to be skipped here.
        if (level != 0) func(type, level);
    }
}

void SkillInfo::ForEachMastery(const Visitor& func) const {
    for (std::size_t type = 0; type < masteryLevels.size(); ++type) {
        if (masteryLevels[type] != 0) func(static_cast<int32_t>(type), masteryLevels[type]);
    }
}

void SkillInfo::sync(ISynchronizer& s) {
    s.sync("skillLevels", skillLevels);
    s.sync("masteryLevels", masteryLevels);
}

} // namespace game
