#include "core/values/Tuple2.h"

#include <vector>

#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"

namespace game {

Tuple2::Tuple2(std::string_view text) {
    const std::vector<std::string_view> parts = split(text, ',');
    if (parts.size() < 2) throw FormatException("Two numbers are needed: " + std::string(text));
    x = parse<int32_t>(parts[0]);
    y = parse<int32_t>(parts[1]);
}

std::string Tuple2::ToString() const {
    return format("{0},{1}", x, y);
}

} // namespace game
