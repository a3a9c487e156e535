#pragma once

#include <cstdint>
#include <functional>

#include "core/containers/Maybe.h"

namespace game {

// Asks the player whether he wants to hear nothing more of that one. Then it is so, and calls back.
void BlockUser(uint64_t teamId, const Text& teamName, std::function<void()> onBlocked = {});

} // namespace game
