#pragma once

#include "battle/monsters/Monster.h"

namespace game {

// The HP and MP of a living unit as parts of its highest ones, to give them back to it later: by then its
// highest ones may have changed.
struct Health {
    float hp = 1, mp = 1;

    static Health of(const Monster& unit) { return {unit.getCurHpRatio(), unit.getCurMpRatio()}; }
    void giveTo(Monster& unit) const {
        unit.setCurHp(unit.getMaxHp() * hp);
        unit.setCurMp(unit.getMaxMp() * mp);
    }
};

} // namespace game
