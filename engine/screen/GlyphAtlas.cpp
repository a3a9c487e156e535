#include "engine/screen/GlyphAtlas.h"

#include <algorithm>
#include <utility>

namespace game {

GlyphAtlas::GlyphAtlas(std::function<void()> beforeClearing) : beforeClearing_(std::move(beforeClearing)) {
    glGenTextures(1, &texture_);
    clear();
}
GlyphAtlas::~GlyphAtlas() {
    glDeleteTextures(1, &texture_);
}

std::size_t GlyphAtlas::Hash::operator()(const Key& key) const {
    const auto number = uint64_t{key.glyph} << 32 | static_cast<uint32_t>(key.pixels);
    return std::hash<uint64_t>()(number * 0x9E3779B97F4A7C15) ^ std::hash<const void*>()(key.face);
}

// The texture has only one part, which is read as the opacity of white.
void GlyphAtlas::clear() {
    glyphs_.clear();
    const std::vector<uint8_t> empty(std::size_t{side} * side);
    constexpr uint8_t white[] = {255, 255, 255, 255};
    constexpr GLint parts[] = {GL_ONE, GL_ONE, GL_ONE, GL_RED};
    glBindTexture(GL_TEXTURE_2D, texture_);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, side, side, 0, GL_RED, GL_UNSIGNED_BYTE, empty.data());
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 2, 2, GL_RED, GL_UNSIGNED_BYTE, white);
    glTexParameteriv(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_RGBA, parts);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    x_ = 3;
    y_ = 0;
    rowHeight_ = 3;
}

// In rows, each as high as its highest letter. False when there is no room left.
bool GlyphAtlas::place(int32_t width, int32_t height) {
    if (x_ + width > side) {
        x_ = 0;
        y_ += std::exchange(rowHeight_, 0);
    }
    rowHeight_ = std::max(rowHeight_, height);
    return x_ + width <= side && y_ + height <= side;
}

const GlyphAtlas::Glyph& GlyphAtlas::find(Typeface& face, uint32_t glyph, int32_t pixels) {
    const Key key{&face, glyph, pixels};
    if (const auto known = glyphs_.find(key); known != glyphs_.end()) return known->second;
    Typeface::Drawing drawing = face.draw(glyph, pixels);
    // A free pixel around each keeps the others out when it is turned or stretched.
    const int32_t width = drawing.width + 2, height = drawing.height + 2;
    if (!place(width, height)) {
        beforeClearing_();
        clear();
        if (!place(width, height)) drawing = {}; // larger than all of it
    }
    Glyph& made = glyphs_[key];
    if (drawing.coverage.empty()) return made;
    glBindTexture(GL_TEXTURE_2D, texture_);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x_ + 1, y_ + 1, drawing.width, drawing.height, GL_RED, GL_UNSIGNED_BYTE,
                    drawing.coverage.data());
    // With half of the free pixels, so that turned letters have soft edges.
    const auto at = [](float x, float y) { return Vector2(x, y) / float{side}; };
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
