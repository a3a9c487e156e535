#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>

namespace game {

// A value of a bar that runs after the real one: a whole bar in half a second.
struct CombatantStat {
    float cur = 0, max = 0;
    float appear = 0; // what the bar shows
    float ratio = 0;  // the same as a part of the maximum

    void update(float deltaTime) { // once a frame
        const float step = std::min(std::abs(cur - appear), deltaTime * max * 2);
        appear = std::max(cur < appear ? appear - step : appear + step, 0.0f);
        ratio = max > 0 ? appear / max : 0;
    }
};

// The amounts of up to five shields. There are none beyond these.
class CombatantShield {
public:
    int32_t Get(int32_t index) const { return has(index) ? amounts_[index] : 0; }
    void Set(int32_t index, int32_t value) {
        if (has(index)) amounts_[index] = value;
    }

private:
    bool has(int32_t index) const { return index >= 0 && index < std::ssize(amounts_); }
    std::array<int32_t, 5> amounts_{};
};

} // namespace game
