#pragma once

#include <cstdint>
#include <vector>

#include "data/states/SkillBuffUnit.h"

namespace game {

// What a pet or vehicle does for its owner: a raise of one ability.
using PetBuffInfo = SkillBuffUnit;
using VehicleBuffInfo = SkillBuffUnit;

// All that it does at one ability level.
class PetAbilityUnit {
public:
    int32_t level = 0;
    std::vector<PetBuffInfo> buffs;

    // 21 cells, for up to ten buffs.
    void cells(CSVCells& c);
    void sync(ISynchronizer& s);
};
using VehicleAbilityUnit = PetAbilityUnit;

} // namespace game
