#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/text/NumberText.h"

namespace game::WithComma {

// Whole numbers as players read them, with "," between thousands.

inline std::string Convert(int64_t val) {
    return Decimal(val).text("N0");
}
inline std::string ConvertWithPrefix(std::string_view prefix, int64_t val, std::string_view postfix = {}) {
    return std::string(prefix) + Convert(val) + std::string(postfix);
}
// "1,500 / 20,000"
inline std::string Rate(int64_t aval, int64_t bval, bool withSpace) {
    return Convert(aval) + (withSpace ? " / " : "/") + Convert(bval);
}
// "10 - 20"
inline std::string Range(int64_t aval, int64_t bval, bool withSpace) {
    return Convert(aval) + (withSpace ? " - " : "-") + Convert(bval);
}

} // namespace game::WithComma
