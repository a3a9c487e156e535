#pragma once

#include <cstdint>
#include <string_view>

namespace game {

// Objects are on one of 32 layers; cameras and rays go by sets of them.
namespace Layers {

using Set = uint32_t;
constexpr Set all = ~Set{0};

// The number of a layer by its name, in any letter case: "Default" is 0. A new name gets the next free
// number; when all are taken it throws.
int32_t number(std::string_view name);
inline Set only(int32_t layer) {
    return Set{1} << layer;
}
inline Set only(std::string_view name) {
    return only(number(name));
}
inline bool has(Set layers, int32_t layer) {
    return layers >> layer & 1;
}

} // namespace Layers
} // namespace game
