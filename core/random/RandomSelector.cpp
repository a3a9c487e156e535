#include "core/random/RandomSelector.h"

#include <numeric>

#include "core/random/MersenneTwister.h"

namespace game {

int32_t RandomSelector::select(std::span<const float> chanceList) {
    const float sum = std::accumulate(chanceList.begin(), chanceList.end(), 0.0f);
    if (sum == 0) return -1;
    const float drawn = MersenneTwister::instance.NextFloat() * sum;
    float reached = 0;
    for (std::size_t index = 0; index < chanceList.size(); ++index) {
        reached += chanceList[index];
        if (drawn < reached) return static_cast<int32_t>(index);
    }
    return -1;
}

} // namespace game
