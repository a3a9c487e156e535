#pragma once

#include <epoxy/gl.h>

#include <array>
#include <functional>
#include <unordered_map>

#include "core/math/Vector2.h"
#include "engine/screen/atlas/Drawing.h"

namespace game {

// One texture with all letters, icons and corners of boxes that were drawn lately, and a white place for
// plain rectangles, so that most of the interface is drawn in one go.
class GlyphAtlas {
public:
    // What it is a drawing of, and all that this depends on.
    struct Key {
        const void* of;
        std::array<uint16_t, 4> numbers;
        bool operator==(const Key&) const = default;
    };
    struct Glyph {
        Vector2 low, high; // its corners in pixels, from the place where the letter stands, y upwards
        Vector2 from, to;  // the same corners in the texture, 0 to 1
    };

    // When it is full, all of it goes and it begins anew, larger if that is for a single frame. Before that
    // it says so: whoever has not drawn yet what he got from it does so then.
    explicit GlyphAtlas(std::function<void()> beforeClearing);
    ~GlyphAtlas();
    GlyphAtlas(const GlyphAtlas&) = delete;
    GlyphAtlas& operator=(const GlyphAtlas&) = delete;

    GLuint texture() const { return texture_; }
    float pixel() const { return 1.0f / static_cast<float>(side_); } // a part of the texture's side
    Vector2 white() const { return {pixel(), pixel()}; }
    // Drawn when it is not there.
    template <class Draw>
    const Glyph& find(const Key& key, const Draw& draw) {
        const auto known = glyphs_.find(key);
        return known != glyphs_.end() ? known->second : add(key, draw());
    }

private:
    struct Hash {
        std::size_t operator()(const Key& key) const;
    };
    const Glyph& add(const Key& key, const Drawing& drawing);
    void clear();
    bool place(int32_t width, int32_t height);

    std::function<void()> beforeClearing_;
    std::unordered_map<Key, Glyph, Hash> glyphs_;
    GLuint texture_ = 0;
    int32_t side_ = 2048;                   // in pixels
    uint64_t begun_ = 0;                    // in this frame
    int32_t x_ = 0, y_ = 0, rowHeight_ = 0; // where the next letter comes
};

} // namespace game
