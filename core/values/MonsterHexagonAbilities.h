#pragma once

#include <cstdint>

namespace game {

// The six values of a fighter's hexagon chart.
struct MonsterHexagonAbilities {
    int32_t battle = 0;
    int32_t stamina = 0;
    int32_t defense = 0;
    int32_t intelligence = 0;
    int32_t perception = 0;
    int32_t agility = 0;

    // The value at a corner of the chart, from 0 to 5: they stand in another order there. 0 for any other.
    float getValue(int idx) const {
        const int32_t corners[] = {battle, agility, intelligence, perception, defense, stamina};
        return idx >= 0 && idx < 6 ? static_cast<float>(corners[idx]) : 0;
    }
};

} // namespace game
