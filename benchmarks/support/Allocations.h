#pragma once

#include <cstdint>

namespace game {

// How many times this program has allocated so far. The difference over a loop shows what it costs.
int64_t allocationCount();

} // namespace game
