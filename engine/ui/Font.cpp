/*
 * Holds the replaceable measuring function that Font::width calls once set.
 */
#include "engine/ui/Font.h"

namespace game {

std::function<float(const Font* font, char32_t character, float size)> Font::advance;

} // namespace game
