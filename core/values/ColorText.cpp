#include "core/values/ColorText.h"

#include <algorithm>
#include <charconv>

namespace game {

Maybe<Color> parseColor(std::string_view text) {
    if (!text.starts_with('#')) return {};
    text.remove_prefix(1);
    const std::size_t size = text.size();
    if (size != 3 && size != 4 && size != 6 && size != 8) return {};
    const std::size_t digits = size > 4 ? 2 : 1;
    float parts[] = {0, 0, 0, 1};
    for (std::size_t i = 0; i < size / digits; ++i) {
        const char* const begin = text.data() + i * digits;
        unsigned value = 0;
        if (std::from_chars(begin, begin + digits, value, 16).ptr != begin + digits) return {};
        parts[i] = static_cast<float>(value) / (digits == 2 ? 255 : 15);
    }
    return Color{parts[0], parts[1], parts[2], parts[3]};
}

} // namespace game
