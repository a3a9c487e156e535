#pragma once

#include <cstdint>
#include <span>

// Choices by weight from the calling thread's own generator, for those that nobody has to repeat.
namespace game::RandomSelector {

// An index of the list of weights; -1 when they add up to 0. One draw.
int32_t select(std::span<const float> chanceList);

} // namespace game::RandomSelector
