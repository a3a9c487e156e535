#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>

#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "core/values/ColorText.h"

namespace game::UIUtil {

// "FF8000", as the colour tags of a text have it; without opacity.
inline std::string ColorToHex(const Color& color) {
    const auto part = [](float part) { return static_cast<int32_t>(std::clamp(part, 0.0f, 1.0f) * 255); };
    return format("{0:X2}{1:X2}{2:X2}", part(color.r), part(color.g), part(color.b));
}
// The colour for "FF8000" and how much of it is seen.
inline Color HexToColor(std::string_view hex, float alpha) {
    const Maybe<Color> color =
        hex.size() < 6 ? Maybe<Color>() : parseColor("#" + std::string(hex.substr(0, 6)));
    if (color.absent()) throw FormatException(std::string(hex));
    const auto seen = static_cast<uint8_t>(static_cast<int32_t>(alpha * 255));
    return {color->r, color->g, color->b, static_cast<float>(seen) / 255};
}

// The last page of so many things, counted from 0.
constexpr int32_t CalcTotalPage(int32_t count, int32_t countPerPage) {
    return std::max(0, count - 1) / countPerPage;
}

} // namespace game::UIUtil
