#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/text/Format.h"

// Small operations on texts for display and lists. An absent text reads as the empty one.
namespace game::StringExtention {

inline constexpr std::string_view SizeSuffixes[] = {"bytes", "KB", "MB", "GB", "TB", "PB", "EB", "ZB", "YB"};

inline bool IsEmpty(std::string_view str) {
    return str.empty();
}
inline bool IsNotEmpty(std::string_view str) {
    return !str.empty();
}

// In UTF-16 units.
int32_t GetLength(std::string_view str);

// The elements as texts with `sep` between them. They may be anything that format() takes.
template <class Items>
std::string JoinStr(const Items& items, std::string_view sep, std::string_view emptyval = {}) {
    std::string joined;
    bool first = true;
    for (const auto& item : items) {
        if (!first) joined += sep;
        first = false;
        joined += toText(item);
    }
    return first ? std::string(emptyval) : joined;
}

// A number of bytes in the largest unit that leaves it below 1000: "1.5 KB". Negative numbers always have
// one decimal.
std::string SizeSuffix(int64_t value, int32_t decimalPlaces = 1);

// With a comma between groups of three digits. 0 gives the empty text.
std::string Cst(int32_t value);
std::string Cst(int64_t value);

// Appends each text followed by ", ", and a line break after every `length` of them.
void AppendList(std::string& sb, const std::vector<std::string>& list, int32_t length = 10);

void AppendListLine(std::string& sb, const std::vector<std::string>& list, char delimeter = ',');

} // namespace game::StringExtention
