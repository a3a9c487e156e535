/*
 * Reads a font from one block of bytes that FreeType and HarfBuzz share: HarfBuzz picks and places
 * glyphs, FreeType draws them. Measures come out as shares of the font size, so a caller
 * multiplies them by the size it wants, while drawing takes a size in pixels. The glyph numbers
 * that shaping yields are those that drawing expects.
 */
#include "engine/screen/Typeface.h"

#include <hb-ot.h>

#include "core/generic/Exception.h"
#include "engine/ui/Font.h"

namespace game {

// Made at the first call and kept until the program ends. If it throws, the next call tries again.
static FT_Library library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made) != 0) throw InvalidOperationException("Letters cannot be drawn");
        return made;
    }();
    return library;
}

std::unique_ptr<Typeface> Typeface::read(const std::filesystem::path& file) {
    hb_blob_t* blob = hb_blob_create_from_file_or_fail(file.c_str());
    if (!blob) throw FormatException("no font: " + file.string());
    return std::unique_ptr<Typeface>(new Typeface(blob));
}

// Copies the bytes, so the caller may let go of them afterwards.
std::unique_ptr<Typeface> Typeface::read(std::span<const uint8_t> bytes) {
    return std::unique_ptr<Typeface>(new Typeface(
        hb_blob_create(reinterpret_cast<const char*>(bytes.data()), static_cast<unsigned>(bytes.size()),
                       HB_MEMORY_MODE_DUPLICATE, nullptr, nullptr)));
}

// Takes over the blob. A constructor that throws gets no destructor call, so the failing branch
// must release the face and blob itself.
Typeface::Typeface(hb_blob_t* file) : file_(file) {
    unsigned size = 0;
    const char* bytes = hb_blob_get_data(file, &size);
    if (FT_New_Memory_Face(library(), reinterpret_cast<const FT_Byte*>(bytes), static_cast<FT_Long>(size), 0,
                           &face_) != 0 ||
        !FT_IS_SCALABLE(face_)) {
        if (face_) FT_Done_Face(face_);
        hb_blob_destroy(file);
        throw FormatException("no font, or one without outlines");
    }
    hb_face_t* face = hb_face_create(file, 0);
    font_ = hb_font_create(face);
    // HarfBuzz scales a new font to its units per em, so with 1000 of them an advance of 500
    // becomes 0.5.
    unit_ = 1 / static_cast<float>(hb_face_get_upem(face));
    hb_face_destroy(face); // the font keeps it
}

// FreeType reads the blob's memory without a copy, so the face must go before it.
Typeface::~Typeface() {
    hb_font_destroy(font_);
    FT_Done_Face(face_);
    hb_blob_destroy(file_);
}

bool Typeface::has(char32_t character) const {
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(font_, character, &glyph);
}

// A character that the font lacks gets the width of glyph 0, the sign for missing ones.
float Typeface::advance(char32_t character) const {
    hb_codepoint_t glyph = 0;
    hb_font_get_nominal_glyph(font_, character, &glyph);
    return static_cast<float>(hb_font_get_glyph_h_advance(font_, glyph)) * unit_;
}

float Typeface::baseline() const {
    const float above = static_cast<float>(face_->ascender) * unit_;
    const float below = static_cast<float>(-face_->descender) * unit_;
    return (Font::lineHeight(1) - above - below) / 2 + above;
}

std::vector<Typeface::Letter> Typeface::shape(std::string_view text) const {
    // Value 0 turns kerning and ligatures off, from the first byte to the last.
    static const hb_feature_t features[] = {{HB_TAG('k', 'e', 'r', 'n'), 0, 0, static_cast<unsigned>(-1)},
                                            {HB_TAG('l', 'i', 'g', 'a'), 0, 0, static_cast<unsigned>(-1)}};
    hb_buffer_t* buffer = hb_buffer_create();
    const int length = static_cast<int>(text.size());
    hb_buffer_add_utf8(buffer, text.data(), length, 0, length);
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(font_, buffer, features, std::size(features));
    unsigned count = 0;
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    std::vector<Letter> letters;
    for (unsigned i = 0; i < count; ++i) {
        // After shaping, codepoint holds a glyph's number in the font and no longer a character.
        letters.push_back({glyphs[i].codepoint, static_cast<float>(places[i].x_offset) * unit_,
                           static_cast<float>(places[i].y_offset) * unit_,
                           static_cast<float>(places[i].x_advance) * unit_});
    }
    hb_buffer_destroy(buffer);
    return letters;
}

// Sets the size on the shared face at each call. A glyph that cannot be loaded gives an empty
// drawing.
Typeface::Drawing Typeface::draw(uint32_t glyph, int32_t pixels) {
    FT_Set_Pixel_Sizes(face_, 0, static_cast<FT_UInt>(pixels));
    if (FT_Load_Glyph(face_, glyph, FT_LOAD_RENDER | FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0)
        return {};
    const FT_GlyphSlot slot = face_->glyph;
    const FT_Bitmap& from = slot->bitmap;
    Drawing drawing{slot->bitmap_left,
                    slot->bitmap_top,
                    static_cast<int32_t>(from.width),
                    static_cast<int32_t>(from.rows),
                    {}};
    for (unsigned row = 0; row < from.rows; ++row) {
        // Rows in FreeType's buffer may be padded, or run upwards with a negative pitch, hence the
        // signed offset. With width 5 and pitch 8, row 2 is read from byte 16 and lands at 10.
        const uint8_t* begin = from.buffer + static_cast<std::ptrdiff_t>(row) * from.pitch;
        drawing.coverage.insert(drawing.coverage.end(), begin, begin + from.width);
    }
    return drawing;
}

} // namespace game
