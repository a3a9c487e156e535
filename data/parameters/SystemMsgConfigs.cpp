#include "data/parameters/SystemMsgConfigs.h"

#include "sync/ISynchronizer.h"

namespace game {

void SystemMsgConfig::sync(ISynchronizer& s) {
    s.syncenum("ItemGrade", ItemGrade);
    s.syncenum("PetGrade", PetGrade);
    s.syncenum("VehicleGrade", VehicleGrade);
}

void SystemMsgConfigs::sync(ISynchronizer& s) {
    s.sync("ItemStrengthen", ItemStrengthen);
    s.sync("InfTowerScore", InfTowerScore);
    s.sync("combine", combine);
    s.sync("defaultConfig", defaultConfig);
    s.sync("collection", collection);
}

} // namespace game
