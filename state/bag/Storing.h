#pragma once

#include <cstdint>

namespace game {

class TeamInfo;

// Some of a stack that a character puts into its warehouse, or takes out of it.
struct Storing {
    int32_t type = 0, count = 0; // the stack's item type
    bool takesOut = false;

    static constexpr int32_t wrappingPaper = 1359; // seals what is sent; it is never stored

    bool isPossible(const TeamInfo& team) const;
    void settle(TeamInfo& team) const; // throws, and moves nothing, when there are fewer
};

} // namespace game
