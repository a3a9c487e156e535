#pragma once

#include <algorithm>
#include <cstdint>
#include <string>

#include "core/text/Format.h"
#include "core/values/Color.h"

namespace game::UIUtil {

// "FF8000", as the colour tags of a text have it; without opacity.
inline std::string ColorToHex(const Color& color) {
    const auto part = [](float part) { return static_cast<int32_t>(std::clamp(part, 0.0f, 1.0f) * 255); };
    return format("{0:X2}{1:X2}{2:X2}", part(color.r), part(color.g), part(color.b));
}

// The last page of so many things, counted from 0.
constexpr int32_t CalcTotalPage(int32_t count, int32_t countPerPage) {
    return std::max(0, count - 1) / countPerPage;
}

} // namespace game::UIUtil
