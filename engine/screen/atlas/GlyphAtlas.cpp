#include "engine/screen/atlas/GlyphAtlas.h"

#include <algorithm>
#include <utility>

#include "engine/loop/FrameLoop.h"

namespace game {

GlyphAtlas::GlyphAtlas(std::function<void()> beforeClearing) : beforeClearing_(std::move(beforeClearing)) {
    glGenTextures(1, &texture_);
    clear();
}
GlyphAtlas::~GlyphAtlas() {
    glDeleteTextures(1, &texture_);
}

std::size_t GlyphAtlas::Hash::operator()(const Key& key) const {
    uint64_t number = 0;
    for (const uint16_t each : key.numbers) number = number << 16 | each;
    return std::hash<uint64_t>()(number * 0x9E3779B97F4A7C15) ^ std::hash<const void*>()(key.of);
}

void GlyphAtlas::clear() {
    glyphs_.clear();
    begun_ = FrameLoop::frame();
    const std::vector<uint8_t> empty(static_cast<std::size_t>(side_) * static_cast<std::size_t>(side_) * 4);
    const std::vector<uint8_t> white(std::size_t{2} * 2 * 4, 255);
    glBindTexture(GL_TEXTURE_2D, texture_);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, side_, side_, 0, GL_RGBA, GL_UNSIGNED_BYTE, empty.data());
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 2, 2, GL_RGBA, GL_UNSIGNED_BYTE, white.data());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    x_ = 3;
    y_ = 0;
    rowHeight_ = 3;
}

// Places letters in rows, each as high as its highest letter. False when there is no room left.
bool GlyphAtlas::place(int32_t width, int32_t height) {
    if (x_ + width > side_) {
        x_ = 0;
        y_ += std::exchange(rowHeight_, 0);
    }
    rowHeight_ = std::max(rowHeight_, height);
    return x_ + width <= side_ && y_ + height <= side_;
}

const GlyphAtlas::Glyph& GlyphAtlas::add(const Key& key, const Drawing& drawing) {
    // A free pixel around each keeps the others out when it is turned or stretched.
    const int32_t width = drawing.width + 2, height = drawing.height + 2;
    bool fits = !drawing.pixels.empty() && place(width, height);
    if (!fits && !drawing.pixels.empty()) {
        constexpr int32_t largest = 4096;
        beforeClearing_();
        // One frame shows more than all of it: the next ones would draw the same again and again.
        if (FrameLoop::frame() <= begun_ + 1) side_ = std::min(2 * side_, largest);
        clear();
        fits = place(width, height); // unless it is larger than all of it
    }
    Glyph& made = glyphs_[key];
    if (!fits) return made;
    glBindTexture(GL_TEXTURE_2D, texture_);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x_ + 1, y_ + 1, drawing.width, drawing.height, GL_RGBA,
                    GL_UNSIGNED_BYTE, drawing.pixels.data());
    // With half of the free pixels, so that turned letters have soft edges.
    const auto at = [this](float x, float y) { return Vector2(x, y) * pixel(); };
    const float x = static_cast<float>(x_), y = static_cast<float>(y_);
    const auto w = static_cast<float>(width), h = static_cast<float>(height);
    made.low = {static_cast<float>(drawing.left - 1), static_cast<float>(drawing.top - drawing.height - 1)};
    made.high = made.low + Vector2(w, h);
    made.from = at(x, y + h);
    made.to = at(x + w, y);
    x_ += width;
    return made;
}

} // namespace game
