/*
 * Opens the same font bytes with two libraries: HarfBuzz measures and places letters, FreeType
 * draws them. The glyph numbers that shape returns are what draw takes. Measures are multiplied by
 * unit_ and so hold for any size of text, while draw works in whole pixels. FreeType loads each
 * letter into the face's single slot, so draw copies the pixels out before the next call
 * overwrites them.
 */
#include "engine/screen/atlas/Typeface.h"

#include <hb-ot.h>
#include FT_OUTLINE_H

#include <algorithm>
#include <cmath>

#include "core/generic/Exception.h"
#include "engine/ui/Font.h"

namespace game {

// Made at the first call and kept until the program ends. If making it throws, the next call tries
// again.
static FT_Library library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made) != 0) throw InvalidOperationException("Letters cannot be drawn");
        return made;
    }();
    return library;
}

// The blob belongs to the constructor from here on, also when that throws.
std::unique_ptr<Typeface> Typeface::read(const std::filesystem::path& file) {
    hb_blob_t* blob = hb_blob_create_from_file_or_fail(file.c_str());
    if (!blob) throw FormatException("no font: " + file.string());
    return std::unique_ptr<Typeface>(new Typeface(blob));
}

// HarfBuzz makes its own copy of the bytes, so the caller's may go as soon as this returns.
std::unique_ptr<Typeface> Typeface::read(std::span<const uint8_t> bytes) {
    return std::unique_ptr<Typeface>(new Typeface(
        hb_blob_create(reinterpret_cast<const char*>(bytes.data()), static_cast<unsigned>(bytes.size()),
                       HB_MEMORY_MODE_DUPLICATE, nullptr, nullptr)));
}

// FreeType does not copy the bytes it is given, so the blob must outlive face_. colored() is asked
// only once the face is open, as it reads from it.
Typeface::Typeface(hb_blob_t* file) : file_(file) {
    unsigned size = 0;
    const char* bytes = hb_blob_get_data(file, &size);
    if (FT_New_Memory_Face(library(), reinterpret_cast<const FT_Byte*>(bytes), static_cast<FT_Long>(size), 0,
                           &face_) != 0 ||
        (!FT_IS_SCALABLE(face_) && !colored())) {
        // No destructor runs for an object whose constructor throws, so what was opened so far is
        // released here.
        if (face_) FT_Done_Face(face_);
        hb_blob_destroy(file);
        throw FormatException("no font, or one without outlines");
    }
    hb_face_t* face = hb_face_create(file, 0);
    font_ = hb_font_create(face);
    // HarfBuzz measures in the file's own units unless told otherwise. With 1000 of them to the
    // size, an advance of 500 becomes 0.5.
    unit_ = 1 / static_cast<float>(hb_face_get_upem(face));
    hb_face_destroy(face); // the font keeps it
}

// The blob goes last, because the face still reads from its bytes.
Typeface::~Typeface() {
    hb_font_destroy(font_);
    FT_Done_Face(face_);
    hb_blob_destroy(file_);
}

bool Typeface::has(char32_t character) const {
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(font_, character, &glyph);
}

// A character that the font lacks is measured as glyph 0, the one fonts show for what is missing.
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
    // Kerning and ligatures get the value 0, which is off, from the start to the largest possible
    // place, so for the whole text.
    static const hb_feature_t features[] = {{HB_TAG('k', 'e', 'r', 'n'), 0, 0, static_cast<unsigned>(-1)},
                                            {HB_TAG('l', 'i', 'g', 'a'), 0, 0, static_cast<unsigned>(-1)}};
    hb_buffer_t* buffer = hb_buffer_create();
    const int length = static_cast<int>(text.size());
    hb_buffer_add_utf8(buffer, text.data(), length, 0, length);
    // Sets script, direction and language from the characters; hb_shape needs a direction to be
    // set.
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(font_, buffer, features, std::size(features));
    unsigned count = 0;
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    std::vector<Letter> letters;
    for (unsigned i = 0; i < count; ++i) {
        // After shaping, codepoint is the glyph's number in the file and no longer a character.
        letters.push_back({glyphs[i].codepoint, static_cast<float>(places[i].x_offset) * unit_,
                           static_cast<float>(places[i].y_offset) * unit_,
                           static_cast<float>(places[i].x_advance) * unit_});
    }
    hb_buffer_destroy(buffer);
    return letters;
}

// --- Pictures of letters ---

bool Typeface::colored() const {
    return FT_HAS_COLOR(face_) && FT_HAS_FIXED_SIZES(face_);
}

namespace {

// The pixels of a line that one of another size covers, and how much of each.
struct Cover {
    int32_t first;
    std::vector<float> parts;
};

// The parts of each cover add up to 1. Shrinking 5 pixels to 2 makes a step of 2.5: the first
// takes 0.4, 0.4 and 0.2 of pixels 0 to 2, the second 0.2, 0.4 and 0.4 of pixels 2 to 4. The end
// is held to the length, so that rounding cannot lead past the line. For no pixels the list is
// empty.
std::vector<Cover> coverOf(unsigned length, int32_t pixels) {
    std::vector<Cover> covers;
    const float step = static_cast<float>(length) / static_cast<float>(pixels);
    for (int32_t i = 0; i < pixels; ++i) {
        const float begin = static_cast<float>(i) * step,
                    end = std::min(begin + step, static_cast<float>(length));
        Cover& cover = covers.emplace_back(Cover{static_cast<int32_t>(begin), {}});
        for (auto at = static_cast<float>(cover.first); at < end; ++at) {
            cover.parts.push_back((std::min(at + 1, end) - std::max(at, begin)) / step);
        }
    }
    return covers;
}

// Makes the drawing smaller: each pixel is the mean of those that it covers in the font's picture.
Drawing shrink(const FT_GlyphSlot slot, float scale) {
    const FT_Bitmap& from = slot->bitmap;
    const auto scaled = [=](auto length) {
        return static_cast<int32_t>(std::lround(static_cast<float>(length) * scale));
    };
    Drawing drawing{
        scaled(slot->bitmap_left), scaled(slot->bitmap_top), scaled(from.width), scaled(from.rows), {}};
    const auto rows = coverOf(from.rows, drawing.height), columns = coverOf(from.width, drawing.width);
    for (const Cover& row : rows) {
        for (const Cover& column : columns) {
            float sum[4] = {}; // blue, green, red, opacity; the colours are multiplied by it
            for (std::size_t y = 0; y < row.parts.size(); ++y) {
                const uint8_t* pixel =
                    from.buffer + (row.first + std::ptrdiff_t(y)) * from.pitch + column.first * 4;
                for (const float part : column.parts) {
                    for (float& each : sum) each += row.parts[y] * part * *pixel++;
                }
            }
            // Divides the opacity out of the colours again: a blue of 50 at an opacity of 100
            // becomes 127. The small floor avoids a division by zero where all is clear. The loop
            // runs backwards to put red first.
            const float whole = 255 / std::max(sum[3], 0.001f);
            for (const int i : {2, 1, 0}) {
                drawing.pixels.push_back(static_cast<uint8_t>(std::min(255.0f, sum[i] * whole)));
            }
            drawing.pixels.push_back(static_cast<uint8_t>(std::min(255.0f, sum[3])));
        }
    }
    return drawing;
}

} // namespace

// Returns a drawing without pixels when the letter cannot be loaded or rendered, and also for a
// space, which has nothing to show.
Drawing Typeface::draw(uint32_t glyph, int32_t pixels, bool bold) {
    const FT_GlyphSlot slot = face_->glyph;
    if (colored()) {
        FT_Select_Size(face_, 0);
        if (FT_Load_Glyph(face_, glyph, FT_LOAD_COLOR) != 0) return {};
        if (slot->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) return {};
        // A font of pictures has only fixed sizes, so the first is taken and scaled: for 32 pixels
        // from one of 128, each side shrinks to a quarter.
        return shrink(slot, static_cast<float>(pixels) / static_cast<float>(face_->size->metrics.y_ppem));
    }
    FT_Set_Pixel_Sizes(face_, 0, static_cast<FT_UInt>(pixels));
    // Pictures within the file are passed over, since only an outline can be made bolder below.
    if (FT_Load_Glyph(face_, glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0) return {};
    // This must come before rendering. At 22 pixels a letter grows by 64 units, one pixel, in
    // width and by 23, about a third of a pixel, in height.
    if (bold)
        FT_Outline_EmboldenXY(&slot->outline, pixels * 64 / 22, pixels * 64 / 60); // in 64ths of a pixel
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_LIGHT) != 0) return {};
    const FT_Bitmap& from = slot->bitmap;
    Drawing drawing{slot->bitmap_left,
                    slot->bitmap_top,
                    static_cast<int32_t>(from.width),
                    static_cast<int32_t>(from.rows),
                    {}};
    for (unsigned row = 0; row < from.rows; ++row) {
        // Rows lie pitch bytes apart, which may be more than the width.
        const uint8_t* begin = from.buffer + static_cast<std::ptrdiff_t>(row) * from.pitch;
        for (unsigned i = 0; i < from.width; ++i) {
            drawing.pixels.insert(drawing.pixels.end(), {255, 255, 255, begin[i]});
        }
    }
    return drawing;
}

} // namespace game
