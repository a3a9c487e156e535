#include "core/text/CultureInfo.h"

#include <algorithm>
#include <cctype>

#include "core/generic/Exception.h"
#include "core/text/TextUtil.h"

namespace game {

namespace {

// A language of two or three letters, then parts of up to eight letters or digits.
bool isCultureName(std::string_view name) {
    const std::vector<std::string_view> parts = split(name, '-');
    const auto isAll = [](std::string_view part, int (*kind)(int)) {
        return std::all_of(part.begin(), part.end(), [&](unsigned char c) { return kind(c) != 0; });
    };
    return parts[0].size() >= 2 && parts[0].size() <= 3 && isAll(parts[0], std::isalpha) &&
           std::all_of(parts.begin() + 1, parts.end(), [&](std::string_view part) {
               return !part.empty() && part.size() <= 8 && isAll(part, std::isalnum);
           });
}

} // namespace

CultureInfo::CultureInfo(std::string name) : name_(std::move(name)) {
    if (!isCultureName(name_)) throw ArgumentException("Culture is not supported: \"" + name_ + "\"");
}

} // namespace game
