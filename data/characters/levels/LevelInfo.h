#pragma once

#include <cstdint>
#include <string_view>

namespace game {

class ISynchronizer;

// A level with its experience total.
class LevelInfo {
public:
    int32_t level = 0;
    int64_t exp = 0;

    // Also sets the level, which it has on that curve of LevelTable.
    void SetExp(int32_t exp, std::string_view expType);

    void sync(ISynchronizer& s);
};

} // namespace game
