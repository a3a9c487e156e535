#pragma once

#include <vector>

#include "core/containers/Dictionary.h"
#include "data/characters/presets/MonsterPresetData.h"
#include "data/framework/DataTable.h"

namespace game {

class MonsterPresetTable : public DataTable<MonsterPresetData, std::string> {
public:
    // The presets that a content offers, in the table's order. Null for none.
    const std::vector<const MonsterPresetData*>* getMonsterPresets(ContentType contentType) const {
        return presetsByContentType_.find(contentType);
    }

    // As MonsterPresetData::CreateMonsterInfo, for the preset that presetInfo names. Null when it is not
    // there.
    std::shared_ptr<MonsterInfo> createMonsterInfo(const PresetInfo& presetInfo, const TeamInfo& teamInfo,
                                                   const GuildJoinStateSchema* guildJoinStateSchema) const;

    void OnPostLoadData(bool loadFromTable) override;

private:
    Dictionary<ContentType, std::vector<const MonsterPresetData*>> presetsByContentType_;
};

} // namespace game
