/*
 * Answers questions about production towers from their settings. OnPostLoadData has to run after
 * the texts are set or changed, since getModelType returns the types that it makes of them.
 */
#include "data/production/ProductionTable.h"

#include <algorithm>

#include "core/containers/ContainerExtention.h"

namespace game {

const RaceType& ProductionTable::Setting::getModelType(int32_t point) const {
    // The larger threshold comes first. With the default amounts, 499 gives modelType1, 500 gives
    // modelType2 and 1000 gives modelType3.
    if (point >= bigModelAmount) return modelType3;
    return point >= middleModelAmount ? modelType2 : modelType1;
}

float ProductionTable::calcPlunderShieldDuration(int32_t rank) const {
    // The list is in minutes: an entry of 2.5 gives 150 seconds.
    return ContainerExtention::GetClamp(plunderShieldDurationInMin, rank) * 60;
}

const ProductionTable::Setting* ProductionTable::find(RewardType type) const {
    const auto found = std::ranges::find(settings, type, &Setting::type);
    // Points into settings, so it dangles once that vector reallocates.
    return found == settings.end() ? nullptr : &*found;
}

float ProductionTable::calcProductionMax(const TeamInfo& /*teamInfo*/, RewardType /*type*/) const {
    return 1000;
}

void ProductionTable::OnPostLoadData(bool /*loadFromTable*/) {
    for (Setting& setting : settings) {
        setting.icon2 = TexturePath(setting.icon);
        setting.modelType1 = RaceType(setting.model1);
        setting.modelType2 = RaceType(setting.model2);
        setting.modelType3 = RaceType(setting.model3);
    }
    defaultTowerType = RaceType(defaultTower);
}

} // namespace game
