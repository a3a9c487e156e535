#pragma once

namespace game {

// Whether the player has heard how his present battle has ended. Nothing that comes then can take it from
// him.
struct KnownResult {
    inline static bool isThere = false;
};

} // namespace game
