#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace game {

// Cells that count as something else than they say: "yes" is FALSE, and a misspelt ability Strength.
struct MisreadCells {
    // Whether they are logged as errors, with their row, for those who write tables.
    static inline bool areTold = false;

    // Meanwhile the file that is read: "QuestTable.csv", or the whole path when its table has a folder.
    static inline std::string file;
    // And the line on which each row of the last file begins, from 1, for who finds fault with a row.
    static inline std::vector<int32_t> linesOfRows;
};

} // namespace game
