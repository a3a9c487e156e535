#pragma once

#include <string_view>

#include "core/containers/Maybe.h"
#include "core/values/Color.h"

namespace game {

// The colour that a text such as "#FF8000" or "#FF800080" names, with or without its opacity; "#F80" is short
// for the first. Absent for any other text.
Maybe<Color> parseColor(std::string_view text);

} // namespace game
