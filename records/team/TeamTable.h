#pragma once

#include <cstdint>

namespace game {

// The row of one character.
class TeamTable {
public:
    uint64_t Id = 0;
    uint64_t photoUid = 0;
    int8_t gender = 0; // -1 when not given
    int8_t nation = 0; // -1 when not given
};

} // namespace game
