/*
 * Looks up the two experience rates of a group by using the counts directly as list indices, then
 * multiplies them.
 */
#include "data/parameters/ChaosDungeonParameters.h"

#include "core/containers/ContainerExtention.h"
#include "sync/ISynchronizer.h"

namespace game {

float ChaosDungeonParameters::GetExpBonusRateByClientNum(int32_t clientsCount) const {
    return ContainerExtention::GetClamp(bonusRateByNum, clientsCount);
}

float ChaosDungeonParameters::GetExpBonusRateByRaceTypes(int32_t raceTypesCount) const {
    return ContainerExtention::GetClamp(bonusRateByClass, raceTypesCount);
}

float ChaosDungeonParameters::GetExpBonusRate(int32_t clientsCount, int32_t raceTypesCount) const {
    // With the default lists 3 players of 2 classes get 1.25 * 1.1 = 1.375. An empty list makes
    // the whole product 0.
    return GetExpBonusRateByClientNum(clientsCount) * GetExpBonusRateByRaceTypes(raceTypesCount);
}

void ChaosDungeonParameters::sync(ISynchronizer& s) {
    s.sync("bonusRateByNum", bonusRateByNum);
    s.sync("bonusRateByClass", bonusRateByClass);
}

} // namespace game
