#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/screen/atlas/Typeface.h"
#include "engine/ui/Font.h"

namespace game {

// Finds the letters for a text: in the font that it names, then in the program's own below assets/fonts, then
// in those of the system. While it lives, labels are measured with them.
class Typefaces {
public:
    Typefaces();
    ~Typefaces();

    // Characters in a row that the same file has.
    struct Run {
        Typeface* face;
        std::string_view text;
    };
    // Empty when there is no font at all.
    std::vector<Run> split(const Font* font, std::string_view text);
    // The letter that shows a sign, in colours if there are any; no face when there is no font at all.
    struct Icon {
        Typeface* face = nullptr;
        uint32_t letter = 0;
    };
    Icon icon(const std::string& sign);
    // The typeface that most of a text stands on; none when there is no font at all.
    const Typeface* first(const Font* font);

private:
    Typeface* own(const Font* font);
    Typeface* find(const Font* font, char32_t character);
    void addSystemFonts();

    struct Own {
        Ref<const Font> font;
        std::unique_ptr<Typeface> face; // none for a damaged one
    };
    std::unordered_map<int32_t, Own> own_; // by the fonts' ids
    std::vector<std::unique_ptr<Typeface>> standard_;
    std::unordered_map<std::string, Icon> icons_;
    Typeface* colored_ = nullptr;                   // the one with emoji, if there is one
    std::unordered_map<char32_t, Typeface*> found_; // in the standard ones
};

} // namespace game
