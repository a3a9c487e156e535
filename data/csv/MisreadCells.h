#pragma once

namespace game {

// Cells that count as something else than they say: "yes" is FALSE, and a misspelt ability Strength.
struct MisreadCells {
    // Whether they are logged as errors, with their row, for those who write tables.
    static inline bool areTold = false;
};

} // namespace game
