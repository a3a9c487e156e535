#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/containers/Dictionary.h"
#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "data/framework/KeyValueTable.h"
#include "data/guild/SkyLightTowerInfo.h"

namespace game {

// The settings of the guild battle field. Times are in seconds.
class GuildBattleFieldTable : public KeyValueTable {
public:
    Maybe<Dictionary<std::string, SkyLightTowerInfo>> SkyLightTowerInfos = {{"big", {10}}, {"small", {5}}};
    float SkyLightTowerDuration = 30;
    int32_t SkyLightTowerPoint = 5; // that a tower brings
    uint32_t DropBoxInterval = 60;
    JSON_MEMBERS(SkyLightTowerInfos, SkyLightTowerDuration, SkyLightTowerPoint, DropBoxInterval)

    // Null for an unknown kind of tower.
    const SkyLightTowerInfo* GetSkyLightTower(std::string_view type) const {
        return SkyLightTowerInfos->find(type);
    }

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
