#include "core/random/RandomSelector.h"

#include <numeric>

#include "core/random/MersenneTwister.h"

namespace game {

int32_t RandomSelector::select(std::span<const float> chanceList) {
    const float sum = std::accumulate(chanceList.begin(), chanceList.end(), 0.0f);
    if (sum == 0) return -1;
    const float drawn = MersenneTwister::instance.NextFloat() * sum;
    float reached = 0;
    int32_t last = -1; // rounding can draw the whole sum
    for (std::size_t index = 0; index < chanceList.size(); ++index) {
        if (chanceList[index] > 0) last = static_cast<int32_t>(index);
        reached += chanceList[index];
        if (drawn < reached) break;
    }
    return last;
}

} // namespace game
