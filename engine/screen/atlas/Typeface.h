#pragma once

#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H

#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "engine/screen/atlas/Drawing.h"

namespace game {

// The letters of one font file. Measures are in parts of the size of the text.
class Typeface {
public:
    // One letter of a text: which it is in the file, where it stands and how far it leads on.
    struct Letter {
        uint32_t glyph;
        float x, y, advance;
    };

    // Both throw for what is no font.
    static std::unique_ptr<Typeface> read(const std::filesystem::path& file);
    static std::unique_ptr<Typeface> read(std::span<const uint8_t> bytes);
    ~Typeface();
    Typeface(const Typeface&) = delete;
    Typeface& operator=(const Typeface&) = delete;

    bool has(char32_t character) const;
    float advance(char32_t character) const;
    // From the top of a line to the feet of its letters, in lines as Font has them.
    float baseline() const;
    // Signs stand where their language wants them. Neighbours do not change how far a letter leads on, so
    // texts are as wide as Font says.
    std::vector<Letter> shape(std::string_view text) const;
    // White, but for those that have colours.
    Drawing draw(uint32_t glyph, int32_t pixels, bool bold);
    bool colored() const; // it has pictures in place of outlines, as for emoji

private:
    explicit Typeface(hb_blob_t* file); // takes it

    hb_blob_t* file_;
    hb_font_t* font_ = nullptr;
    FT_Face face_ = nullptr;
    float unit_ = 1; // of the file, in parts of the size
};

} // namespace game
