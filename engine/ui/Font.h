#pragma once

#include <cstdint>
#include <functional>
#include <string_view>
#include <vector>

#include "engine/assets/Texture.h"

namespace game {

// A file of letters. Sizes are in units of the label, as 20 for text of a usual size.
class Font : public Asset {
    Texture letters_;

public:
    // Stands for the picture of its letters where a material names that.
    Ref<Texture> atlas = &letters_;

    static constexpr std::string_view extensions[] = {"ttf", "otf"};
    static std::vector<uint8_t> read(const AssetFile& file) { return file.bytes; }
    explicit Font(std::vector<uint8_t> bytes) : bytes_(std::move(bytes)) {}
    const std::vector<uint8_t>& bytes() const { return bytes_; }

    // How far a character leads on, without a font in the standard one. A window measures the real letters;
    // without it all have half of the size: 10 units at 20.
    static std::function<float(const Font* font, char32_t character, float size)> advance;
    static float width(const Font* font, char32_t character, float size) {
        return advance ? advance(font, character, size) : size / 2;
    }
    static float lineHeight(float size) { return size * 1.2f; }

private:
    std::vector<uint8_t> bytes_;
};

} // namespace game
