/*
 * Compares a field's text with its condition, as a whole or by parts.
 */
#include "sync/CheckSyncFilter.h"

#include <algorithm>

#include "core/text/TextUtil.h"

namespace game {

bool CheckSyncFilter::matches(std::string_view condition, std::string_view text) {
    if (!condition.starts_with("c:")) return equalsIgnoreCase(condition, text);
    const std::vector<std::string_view> parts = split(condition.substr(2), ';');
    // The order of the parts is free: c:sword;fire accepts Fire Sword.
    return std::all_of(parts.begin(), parts.end(),
                       [&](std::string_view part) { return containsIgnoreCase(text, part); });
}

} // namespace game
