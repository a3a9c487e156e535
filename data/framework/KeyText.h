#pragma once

#include <string>
#include <type_traits>

#include "core/generic/EnumUtil.h"
#include "core/text/NumberText.h"

namespace game {

// A table key as logs and file names show it: a text itself, a number in decimal, an enumeration by name.
template <class Key>
std::string keyText(const Key& key) {
    if constexpr (std::is_enum_v<Key>) {
        return EnumUtil<Key>::ToString(key);
    } else if constexpr (std::is_integral_v<Key>) {
        return toText(key);
    } else if constexpr (std::is_convertible_v<const Key&, std::string>) {
        return key;
    } else {
        return key.ToString();
    }
}

} // namespace game
