#pragma once

#include <cstdint>
#include <vector>

#include "core/math/Vector2.h"

namespace game {

class Label;

// Where the characters stand of a label that shows its text without tags. Places are between them and count
// UTF-16 units; points are as the label's object sees them.
class TextPlaces {
public:
    struct Box {
        Vector2 low, high;
    };

    explicit TextPlaces(const Label& label);

    // A box at that place, as high as its line and without width.
    Box at(int32_t place) const;
    // What covers the characters between two places: one for each line.
    std::vector<Box> between(int32_t from, int32_t to) const;
    int32_t nearest(Vector2 point) const;

private:
    struct Line {
        int32_t begin;
        std::vector<float> edges; // where its characters begin, then its end
        float top;
    };
    const Line& lineOf(int32_t place) const;

    std::vector<Line> lines_;
    float height_; // of each
};

} // namespace game
