#include "core/text/Utf8.h"

#include "core/text/Utf16.h"

namespace game {

bool isUtf8(std::string_view text) {
    return toUtf16(text).find(u'\uFFFD') == std::u16string::npos; // which stands for what is none
}

} // namespace game
