/*
 * Hands the settings of the field to a synchronizer by name; the box interval goes under
 * "dropBoxInterval", unlike its member.
 */
#include "data/modes/GuildBattleFieldTable.h"

#include "sync/ISynchronizer.h"

namespace game {

void GuildBattleFieldTable::doSync(ISynchronizer& s) {
    s.sync("SkyLightTowerInfos", SkyLightTowerInfos);
    s.sync("SkyLightTowerDuration", SkyLightTowerDuration);
    s.sync("SkyLightTowerPoint", SkyLightTowerPoint);
    s.sync("dropBoxInterval", DropBoxInterval);
}

} // namespace game
