/*
 * Settles which ready-made character and which skills a player takes into a match. A preset starts
 * either as the default from offered, which has no skills yet, or as a player's wish that allowed
 * has checked against the tables. Both may reach bring with empty slots; it fills in skills only
 * when none at all is chosen, then stores the preset and its supplies in the player's visit.
 */
#include "server/subjects/contests/Presets.h"

#include <algorithm>

#include "data/characters/presets/MonsterPresetTable.h"
#include "data/framework/Data.h"
#include "data/skills/SkillTable.h"
#include "data/skills/SkillTreeTable.h"
#include "server/Answers.h"
#include "server/Player.h"

namespace game {

static constexpr std::size_t skillSlots = 6;

// The empty list is static because a reference to it is returned; callers can then search the rows
// without a null check.
static const std::vector<const MonsterPresetData*>& presetsFor(ContentType content) {
    static const std::vector<const MonsterPresetData*> none;
    const auto* const rows = Data::MonsterPresetTable()->getMonsterPresets(content);
    return rows ? *rows : none;
}
std::shared_ptr<PresetInfo> Presets::offered(const Player& player, ContentType content) {
    const auto& rows = presetsFor(content);
    if (rows.empty()) return nullptr;
    const auto own = std::ranges::find(rows, player.team->raceType(), &MonsterPresetData::raceType);
    return std::make_shared<PresetInfo>(PresetInfo{own == rows.end() ? rows[0]->id : (*own)->id, {}});
}

static bool canBeChosen(const RaceType& race, int32_t skillType) {
    const SkillData* const skill = Data::LoadedTable<SkillTable>().GetSkill(race, skillType);
    return skill && !skill->isDefault && !skill->isPassive() &&
           Data::SkillTreeTable()->GetSkill(race, skillType);
}
std::shared_ptr<PresetInfo> Presets::allowed(const PresetInfo& wish, ContentType content) {
    const auto& rows = presetsFor(content);
    const auto row = std::ranges::find(rows, wish.presetId.get(), &MonsterPresetData::id);
    // An empty list of rows ends here too, so row can be dereferenced below.
    require(row != rows.end(), "match.badskills");
    auto made = std::make_shared<PresetInfo>(PresetInfo{wish.presetId, std::vector<int32_t>()});
    std::vector<int32_t>& chosen = made->skillTypes.edit();
    for (const int32_t type : wish.skillTypes) {
        if (chosen.size() == skillSlots) break;
        const bool isNew = std::ranges::count(chosen, type) == 0;
        // A repeated or forbidden skill becomes 0 instead of being dropped, so later ones keep
        // their slots: 11, 11, 12 gives 11, 0, 12 if both are allowed. Zeros count towards the
        // limit.
        chosen.push_back(isNew && canBeChosen((*row)->raceType, type) ? type : 0);
    }
    return made;
}
// Whoever has not chosen any brings the first ones of the class.
static std::shared_ptr<PresetInfo> withSkills(const std::shared_ptr<PresetInfo>& preset) {
    const MonsterPresetData* const row =
        preset ? Data::MonsterPresetTable()->Get(preset->presetId.get()) : nullptr;
    // True for an empty list as well as for one of zeros only.
    const auto isNone = [](int32_t type) { return type == 0; };
    if (!row || !std::ranges::all_of(preset->skillTypes, isNone)) return preset;
    // Fills a new object, as others may share the one passed in.
    auto made = std::make_shared<PresetInfo>(PresetInfo{row->id, {}});
    for (const SkillTreeData* const skill : Data::SkillTreeTable()->GetSkills(row->raceType)) {
        if (canBeChosen(row->raceType, skill->skillType) && made->skillTypes.size() < skillSlots)
            made->skillTypes.edit().push_back(skill->skillType);
    }
    return made;
}

void Presets::bring(Player& player, const std::shared_ptr<PresetInfo>& preset) {
    player.visit.preset = withSkills(preset);
    const MonsterPresetData* const row =
        preset ? Data::MonsterPresetTable()->Get(preset->presetId.get()) : nullptr;
    if (!row || !row->usePresetShortcut) return;
    // Starts from nothing, so bringing a preset twice does not double the supplies.
    player.visit.supplies.emplace();
    for (const MonsterShortcutPreset& each : row->shorcuts)
        (*player.visit.supplies)[each.itemType] += each.count;
}

} // namespace game
