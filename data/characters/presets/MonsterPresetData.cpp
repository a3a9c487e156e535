/*
 * Turns a ready-made preset into a unit for a player. MonsterGenerator makes the base from the
 * race and level of the preset, and CreateMonsterInfo() then adds the team's identity, the guild,
 * skills, items and static buffs. The chosen skills come from the player's PresetInfo by way of
 * CreateSkillInfos(), while the items and buffs come from the preset. Building does not change the
 * preset, so it can serve many players.
 */
#include "data/characters/presets/MonsterPresetData.h"

#include <algorithm>
#include <limits>

#include "battle/monsters/MonsterGenerator.h"
#include "core/ids/Uid.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/skills/SkillTable.h"
#include "data/skills/levels/SkillLevelValueTable.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/TeamInfo.h"

namespace game {

namespace {
constexpr int32_t mostLevels = std::numeric_limits<uint8_t>::max(); // that a skill of a unit can have
}

void MonsterItemPreset::sync(ISynchronizer& s) {
    s.syncenum("itemType", itemType);
    s.sync("strengthen", strengthen);
    s.sync("tier", tier);
}

void MonsterShortcutPreset::sync(ISynchronizer& s) {
    s.syncenum("slot", slot);
    s.syncenum("itemType", itemType);
    s.sync("count", count);
}

std::shared_ptr<MonsterInfo> MonsterPresetData::CreateMonsterInfo(
    const TeamInfo& teamInfo, const GuildJoinStateSchema* guildJoinStateSchema,
    const PresetInfo& presetInfo) const {
    const uint64_t teamId = teamInfo.team.Id;
    const auto info = MonsterGenerator::generatePC(teamId, raceType, level, false);
    if (!info) return nullptr;
    // A new object with a copy of the chosen skills, so the unit does not depend on the caller's
    // presetInfo.
    info->presetInfo = std::make_shared<PresetInfo>(PresetInfo{id, presetInfo.skillTypes});
    info->Id = teamId;
    info->teamName = teamInfo.team.teamName;
    if (guildJoinStateSchema) {
        info->guildId = guildJoinStateSchema->guildId;
        info->guildMark = guildJoinStateSchema->mark;
        info->guildName = guildJoinStateSchema->guildName;
    }

    std::vector<Maybe<MonsterSkillInfo>> skills = CreateSkillInfos(presetInfo);
    // The default skills go behind the chosen ones, so that the index of a chosen skill stays its
    // slot. With four slots, the defaults start at index 4.
    for (const SkillData* skill : Data::LoadedTable<SkillTable>().GetSkills(info->data()->GetSkillId())) {
        if (skill->isDefault) skills.push_back(MonsterSkillInfo{skill->skillType, 1});
    }
    info->skillInfos = std::move(skills);

    for (const MonsterItemPreset& preset : itemInfos) {
        // A new id for each item keeps two characters made from one preset from sharing item ids.
        const auto item = std::make_shared<ItemSchema>(Uid::genUnique(), teamId);
        item->type = static_cast<int32_t>(preset.itemType);
        item->strengthen = preset.strengthen;
        item->tier = preset.tier;
        info->items->push_back(item);
    }
    info->addStaticBufs(abilities);
    return info;
}

std::vector<Maybe<MonsterSkillInfo>> MonsterPresetData::CreateSkillInfos(const PresetInfo& presetInfo) const {
    const auto& levels = Data::LoadedTable<SkillLevelValueTable>();
    std::vector<Maybe<MonsterSkillInfo>> skills;
    for (const int32_t type : presetInfo.skillTypes) {
        // The entry is added before the test for 0, so an empty slot keeps its place: the types
        // {7, 0, 9} give a skill, an absent entry and a skill.
        Maybe<MonsterSkillInfo>& skill = skills.emplace_back();
        if (type == 0) continue;
        const int32_t highest = levels.getMaxLevel(raceType, type);
        // The cap must come before the cast, which would wrap around: a highest level of 300
        // becomes 255 and not 44.
        skill = MonsterSkillInfo{type, static_cast<uint8_t>(std::min(highest, mostLevels))};
    }
    return skills;
}

void MonsterPresetData::sync(ISynchronizer& s) {
    s.sync("presetName", id);
    s.syncenum("battleTypes", contentTypes);
    s.sync("raceType", raceType);
    s.sync("level", level);
    s.sync("itemInfos", itemInfos);
    s.sync("abilities", abilities);
    s.sync("usePresetShortcut", usePresetShortcut);
    s.sync("shorcuts", shorcuts);
}

} // namespace game
