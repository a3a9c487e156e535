#include "data/quests/AchievementTable.h"

#include "core/containers/ContainerExtention.h"

namespace game {

int32_t AchievementData::getReqNum(int32_t step) const {
    return ContainerExtention::GetClamp(stepDatas, step).requireNum;
}

void AchievementData::sync(ISynchronizer&) {
    throw NotImplementedException();
}

} // namespace game
