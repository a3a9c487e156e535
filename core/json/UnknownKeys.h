#pragma once

#include <string>

#include "core/json/JsonSerialize.h"

namespace game {

// The keys of the first JSON text that the second one lacks at that place, each behind a blank: ` "dais"`.
// Also those that stand twice in one object, as only the last one counts: ` "barred" twice`.
std::string unknownKeys(const std::string& json, const std::string& full);

// What somebody has written into a file without any effect: no member there has these names. The full object
// has an element in each of its lists.
template <class T>
std::string unknownKeys(const std::string& json, const T& full) {
    return unknownKeys(json, JsonSerialize::serializeToJson(full));
}

} // namespace game
