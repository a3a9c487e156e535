#pragma once

#include <string_view>

namespace game {

// The type's own name, without namespace and class: "GradeType". For messages: what is stored or looked up
// has a name of its own.
template <class T>
constexpr std::string_view typeName() {
    constexpr std::string_view mark = "T = ";
    std::string_view name = __PRETTY_FUNCTION__;
    name.remove_prefix(name.find(mark) + mark.size());
    name = name.substr(0, name.find_first_of(";]"));
    return name.substr(name.rfind(':') + 1);
}

} // namespace game
