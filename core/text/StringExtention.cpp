/*
 * Turns byte counts, whole numbers and lists of texts into display text. Numbers go through
 * Decimal, so the device's locale plays no part, and the list functions append to a string that
 * the caller owns.
 */
#include "core/text/StringExtention.h"

#include <cmath>

#include "core/generic/Exception.h"
#include "core/text/Utf16.h"

namespace game::StringExtention {

namespace {

std::string sizeText(uint64_t bytes, int32_t decimalPlaces) {
    // The smallest number that is written as 1000 or more.
    const double limit = 1000 - 0.5 * std::pow(10.0, -decimalPlaces);
    double size = static_cast<double>(bytes);
    int unit = 0;
    // With one decimal the limit is 999.95, so 1023 bytes become 0.999 and read "1.0 KB", not
    // "1,023.0 bytes". Even the largest uint64_t stops at EB, inside the table.
    for (; size >= limit; ++unit) size /= 1024;
    return Decimal(size).text("N" + toText(decimalPlaces)) + ' ' + std::string(SizeSuffixes[unit]);
}

} // namespace

int32_t GetLength(std::string_view str) {
    return utf16Length(str);
}

std::string SizeSuffix(int64_t value, int32_t decimalPlaces) {
    // Subtracting from an unsigned 0 gives the magnitude even for the smallest int64_t, which has
    // no positive counterpart.
    if (value < 0) return "-" + sizeText(0 - static_cast<uint64_t>(value), 1);
    if (decimalPlaces < 0) throw ArgumentException(format("decimalPlaces is negative: {0}", decimalPlaces));
    return sizeText(value, decimalPlaces);
}

std::string Cst(int32_t value) {
    return Cst(int64_t{value});
}

std::string Cst(int64_t value) {
    return Decimal(value).text("###,###,###,###,###,###,###");
}

void AppendList(std::string& sb, const std::vector<std::string>& list, int32_t length) {
    int32_t onLine = 0;
    for (const std::string& text : list) {
        sb += text + ", ";
        if (++onLine < length) continue;
        sb += '\n';
        onLine = 0;
    }
}

void AppendListLine(std::string& sb, const std::vector<std::string>& list, char delimeter) {
    sb += JoinStr(list, {&delimeter, 1});
}

} // namespace game::StringExtention
