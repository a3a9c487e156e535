#pragma once

namespace game {

// Whether the player was told how his present battle has ended. Then he is not told, after a lost connection,
// that the battle has gone on without him.
struct KnownResult {
    inline static bool isThere = false;
};

} // namespace game
