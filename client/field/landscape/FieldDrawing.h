#pragma once

#include <string_view>
#include <vector>

namespace game {

// The ground of a field as a text: a line for each metre from south to north, a character for each square
// metre. '0' is free, all else is in the way:
//     T tree   ^ rock   ~ water   H house   W well   # palisade   A tent   F fire   I standing stone
class FieldDrawing {
public:
    explicit FieldDrawing(std::string_view text); // which must outlive it

    int width() const { return width_; }
    int height() const { return static_cast<int>(rows_.size()); }
    // A blank outside.
    char at(int x, int z) const {
        if (x < 0 || z < 0 || z >= height() || x >= static_cast<int>(rows_[z].size())) return ' ';
        return rows_[z][x];
    }

    // What lies together is one thing: its first corner and its size. Empty for any other of its cells.
    struct Block {
        int x, z, width, height;
        bool empty() const { return width == 0; }
        float middleX() const { return static_cast<float>(x) + static_cast<float>(width) / 2; }
        float middleZ() const { return static_cast<float>(z) + static_cast<float>(height) / 2; }
    };
    Block blockAt(int x, int z) const;

    // How much of the ground around a corner, up to so many metres away, is of some kinds: 0 to 1.
    float share(int x, int z, std::string_view kinds, int reach) const;
    float beyond(float x, float z) const; // metres outside of the field, 0 within

private:
    std::vector<std::string_view> rows_;
    int width_ = 0;
};

} // namespace game
