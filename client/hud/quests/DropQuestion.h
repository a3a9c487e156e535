#pragma once

#include <cstdint>
#include <functional>

namespace game {

// Asks the player whether he gives the quest up. The hero may fight on meanwhile: a yes no longer counts once
// there is only the reward left to take.
void askToDrop(int32_t questId, std::function<void()> onYes);

} // namespace game
