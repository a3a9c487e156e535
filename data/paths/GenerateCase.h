#pragma once

#include <array>
#include <cstdint>
#include <span>

#include "data/paths/Dir.h"

// Where a search goes on from a cell: it depends on the direction in which it came and on those that are
// blocked.
namespace game::JPSPlus::GenerateCase {

// In the order in which they are explored. All peers must find the same path, so the order never changes.
class Case {
public:
    constexpr void add(Dir dir) { dirs_[count_++] = static_cast<int8_t>(dir); }
    constexpr int32_t size() const { return count_; }
    constexpr Dir operator[](int32_t i) const { return static_cast<Dir>(dirs_[i]); }

private:
    std::array<int8_t, 5> dirs_{};
    int8_t count_ = 0;
};

// The blocked directions have a bit each.
const Case& get(uint8_t blocked, Dir travel);

} // namespace game::JPSPlus::GenerateCase
