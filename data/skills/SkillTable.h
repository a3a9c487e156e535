#pragma once

#include <vector>

#include "data/skills/SkillData.h"
#include "data/skills/SkillRowTable.h"

namespace game {

class MonsterSkillInfo;
class ShortcutSchema;
class SkillInfo;

// The skills of all races, of players and monsters alike.
class SkillTable : public SkillRowTable<SkillData> {
public:
    // The skill at a level, as Build gives it; null for a skill that the table lacks.
    const SkillData* GetSkillByLevel(const RaceType& raceType, int32_t skillType, uint8_t skillLevel) const {
        const SkillData* const skill = GetSkill(raceType, skillType);
        return skill ? skill->Build(skillLevel) : nullptr;
    }
    const SkillData* GetSkillByLevel(std::string_view skillId, uint8_t skillLevel) const {
        const SkillData* const skill = Get(skillId);
        return skill ? skill->Build(skillLevel) : nullptr;
    }

    // Calls `func(race, skills)` for every race, in the order of their first rows.
    template <class Func>
    void foreachSkills(Func func) const {
        for (const auto& [race, skills] : skillTable) func(race, skills);
    }

    // Builds all skills at all their levels ahead.
    void ensureSkillsPrebuilt() const;
    // Lets skills be built anew. Needed after a change of a table that their levels are made from.
    void ClearPrebuiltSkills() const;

    // Compares slots by their numbers: below 0 when x comes first, 0 for the same one.
    static int32_t SortShortcut(const ShortcutSchema& x, const ShortcutSchema& y);
    // The skills with which a character fights, at its levels: the plain attacks of its race, what it has
    // learned of the passive ones, and those in its skill slots of that preset.
    std::vector<MonsterSkillInfo> BuildMonsterSkillInfos(
        const RaceType& raceType, const SkillInfo& skillInfo,
        const List<std::shared_ptr<ShortcutSchema>>& shortcuts, int32_t skillPresetIdx) const;

    void OnPostLoadData(bool loadFromTable) override;
    bool CheckTableError() const override;
};

} // namespace game
