#pragma once

#include "battle/monsters/Monster.h"

namespace game {

// How well a living unit is, in parts of the highest HP and MP: it may come back with others.
struct Health {
    float hp = 1, mp = 1;

    static Health of(const Monster& unit) { return {unit.getCurHpRatio(), unit.getCurMpRatio()}; }
    void giveTo(Monster& unit) const {
        unit.setCurHp(unit.getMaxHp() * hp);
        unit.setCurMp(unit.getMaxMp() * mp);
    }
};

} // namespace game
