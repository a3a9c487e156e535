#pragma once

#include <set>
#include <string>
#include <string_view>

// Flags by name. Once set, they stay so until the program ends.
namespace game::GlobalVars {

inline std::set<std::string, std::less<>> vars;

inline void Set(std::string_view name) {
    vars.emplace(name);
}
inline bool Get(std::string_view name) {
    return vars.contains(name);
}

} // namespace game::GlobalVars
