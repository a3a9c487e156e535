#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

#include "core/values/Color.h"

namespace game {

// Pixels of 8 bits for red, green, blue and opacity, from the lower left corner row by row upwards. A plain
// value: any thread may read, scale and write pictures.
class Picture {
public:
    static constexpr int32_t maxSide = 8192;

    Picture() = default;
    // Transparent. Throws for a side that is negative or above maxSide.
    Picture(int32_t width, int32_t height);

    // From the bytes of a PNG or JPEG file. Throws for anything else, and for a picture that is larger than
    // its bytes can account for, before it takes memory.
    static Picture read(std::span<const uint8_t> file);
    std::vector<uint8_t> toPng() const;
    std::vector<uint8_t> toJpeg(int32_t quality) const; // from 1 to 100; without opacity

    int32_t width() const { return width_; }
    int32_t height() const { return height_; }
    bool empty() const { return bytes_.empty(); }
    std::span<uint8_t> bytes() { return bytes_; }
    std::span<const uint8_t> bytes() const { return bytes_; }

    // Places outside the picture take the nearest pixel; setting one there does nothing.
    Color pixel(int32_t x, int32_t y) const;
    void setPixel(int32_t x, int32_t y, const Color& color);
    // Between the pixels around a place, from 0 to 1 each way.
    Color sample(float x, float y) const;

    // A copy of some of it, from a lower left corner on. It must lie within the picture.
    Picture part(int32_t x, int32_t y, int32_t width, int32_t height) const;
    // Each new pixel is the mean of those that it covers.
    Picture scaled(int32_t width, int32_t height) const;
    // In its own proportions, when a side is longer than that.
    Picture fitted(int32_t longestSide) const;

private:
    void checkNotEmpty() const;
    std::size_t place(int32_t x, int32_t y) const; // in the bytes
    Color mean(int32_t left, int32_t below, int32_t right, int32_t above) const;

    int32_t width_ = 0;
    int32_t height_ = 0;
    std::vector<uint8_t> bytes_;
};

} // namespace game
