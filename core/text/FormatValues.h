#pragma once

#include <span>

#include "core/text/Format.h"

namespace game {

// format() with values that are only known while the program runs.
std::string formatValues(std::string_view format, std::span<const FormatArg> values);

} // namespace game
