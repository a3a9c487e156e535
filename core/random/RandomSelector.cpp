/*
 * Turns the picked element's pointer into an index by its distance from the list's start.
 */
#include "core/random/RandomSelector.h"

namespace game {

int32_t RandomSelector::select(std::span<const float> chanceList) {
    const float* const picked = select(chanceList, std::identity());
    return picked ? static_cast<int32_t>(picked - chanceList.data()) : -1;
}

} // namespace game
