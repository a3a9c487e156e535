#pragma once

#include "data/combat/SpecialEffectType.h"

namespace game {

class ISynchronizer;

// A special effect on a unit. Only these have arguments:
//
//     ConvertHpToMp                     the part of its HP that it loses, that of its maximum MP that it gets
//     ReduceDebuffTime, RemoveAbnormal  the part by which such states get shorter
class SpecialEffectInfo {
public:
    SpecialEffectType type = SpecialEffectType::None;
    float arg0 = 0;
    float arg1 = 0;

    void sync(ISynchronizer& s);
};

} // namespace game
