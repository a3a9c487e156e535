/*
 * Finds the preset that a player chose and lets it build the character; after each load it also
 * indexes the presets by content.
 */
#include "data/characters/presets/MonsterPresetTable.h"

namespace game {

std::shared_ptr<MonsterInfo> MonsterPresetTable::createMonsterInfo(
    const PresetInfo& presetInfo, const TeamInfo& teamInfo,
    const GuildJoinStateSchema* guildJoinStateSchema) const {
    const MonsterPresetData* const preset = Get(presetInfo.presetId);
    return preset ? preset->CreateMonsterInfo(teamInfo, guildJoinStateSchema, presetInfo) : nullptr;
}

void MonsterPresetTable::OnPostLoadData(bool) {
    presetsByContentType_.clear();
    for (const MonsterPresetData* preset : GetAll()) {
        // A preset that lists two contents appears under both. One that lists none is in no group,
        // but createMonsterInfo() can still use it by its id.
        for (const ContentType type : preset->contentTypes) presetsByContentType_[type].push_back(preset);
    }
}

} // namespace game
