#pragma once

#include <concepts>
#include <vector>

#include "core/generic/EnumTable.h"

namespace game {

// The conversions between an enumeration's values, numbers and names. Safe to use from all threads.
//
// An enumeration whose names are data offers `const EnumTable& enumTable(T)` in place of the member list
// that GAME_ENUM keeps.
template <class T>
struct EnumUtil {
    static_assert(std::same_as<std::underlying_type_t<T>, int32_t>, "enumerations travel as int32");

    static const EnumTable& table() {
        if constexpr (requires { enumTable(T{}); }) {
            return enumTable(T{});
        } else {
            static const EnumTable table(enumMembers(T{}), typeid(T));
            return table;
        }
    }

    // Every member in ascending order, negative values last, a value with two names twice.
    static std::vector<T> GetValues() {
        std::vector<T> values;
        for (const EnumMember& member : table().members()) values.push_back(T{member.value});
        return values;
    }

    // Also takes a number that no member has.
    static T Convert(int32_t value) { return T{value}; }
    static bool IsValid(int32_t value) { return table().isValid(value); }

    // The member's name, or its number when it has none.
    static std::string ToString(T value) { return table().name(static_cast<int32_t>(value)); }

    // How texts are read depends on the number of names: see EnumTable::large.
    static T Parse(std::string_view text, bool ignoreCase) { return T{table().parse(text, ignoreCase)}; }
    static bool TryParse(std::string_view text, bool ignoreCase, T& value) {
        int32_t number = 0;
        const bool known = table().tryParse(text, ignoreCase, number);
        value = T{number};
        return known;
    }
};

// Converts a 64-bit number, cut to the width of the enumeration.
template <class T>
struct EnumConverter {
    static T Convert(int64_t value) { return static_cast<T>(static_cast<std::underlying_type_t<T>>(value)); }
};

} // namespace game
