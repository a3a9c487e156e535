#pragma once

#include <cstdint>
#include <string_view>

namespace game {

// Objects are on one of 32 layers, each with a name; cameras and rays go by sets of them.
class Layers {
public:
    // The number of a layer by its name, in any letter case: "Default" is 0. A new name gets the next free
    // number; when all are taken it throws.
    static int32_t number(std::string_view name);

    constexpr Layers() = default; // all of them
    constexpr explicit Layers(int32_t layer) : bits_(uint32_t{1} << layer) {}
    // From names with blanks between them: "Default UI". "None" is an empty set.
    static Layers Parse(std::string_view text);

    constexpr bool has(int32_t layer) const { return bits_ >> layer & 1; }
    constexpr Layers with(Layers others) const { return ofBits(bits_ | others.bits_); }
    constexpr Layers without(Layers others) const { return ofBits(bits_ & ~others.bits_); }

    bool operator==(const Layers&) const = default;

private:
    static constexpr Layers ofBits(uint32_t bits) {
        Layers layers;
        layers.bits_ = bits;
        return layers;
    }
    uint32_t bits_ = ~uint32_t{0};
};

} // namespace game
