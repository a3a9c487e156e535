#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/containers/Dictionary.h"
#include "core/json/JsonMembers.h"
#include "data/framework/KeyValueTable.h"
#include "data/guild/SkyLightTowerInfo.h"

namespace game {

// The field in which guilds fight for the sky-light towers. Times are in seconds.
class GuildBattleFieldTable : public KeyValueTable {
public:
    Dictionary<std::string, SkyLightTowerInfo> SkyLightTowerInfos = {{"big", {10}}, {"small", {5}}};
    float SkyLightTowerDuration = 30;
    int32_t SkyLightTowerPoint = 5;
    uint32_t DropBoxInterval = 60;
    JSON_MEMBERS(SkyLightTowerInfos, SkyLightTowerDuration, SkyLightTowerPoint, DropBoxInterval)

    // Null for an unknown type.
    const SkyLightTowerInfo* GetSkyLightTower(std::string_view type) const {
        return SkyLightTowerInfos.find(type);
    }

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
