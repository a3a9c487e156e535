#pragma once

#include "core/containers/ContainerExtention.h"

namespace game::internal {

template <class Map>
concept ListsByName = std::same_as<typename Map::key_type, std::string> &&
    std::same_as<typename Map::mapped_type, std::vector<int32_t>> && !std::is_const_v<Map>;

} // namespace game::internal

// Short ways to read and write dictionaries and counter lists.
namespace game::ExtensionMethod {

// The value under the key, or a default one.
template <internal::KeyedMap Map, class Key>
internal::MappedOf<Map> Get(Map&& dict, const Key& key) {
    const auto* value = internal::findValue(std::as_const(dict), key);
    if (!value) return internal::defaultOf<internal::MappedType<Map>>();
    return *value;
}

// Number lists by name that may be changed give the list itself: an empty one is added for a new name.
template <internal::ListsByName Map, class Key>
std::vector<int32_t>& Get(Map& dict, const Key& key) {
    return dict[std::string(key)];
}

// Into a dictionary, or at an index of a list, which grows to it.
using ContainerExtention::Set;

// Sets one number of the array under the key. The array is added or grown as needed, filled up with 0.
template <internal::KeyedMap Map>
void Set(Map& container, const std::string& key, int32_t idx, int32_t val) {
    Set(internal::editable(container[key]), idx, val);
}

// The whole text as a number, blanks around it allowed; 0 for an absent one. Throws FormatException, or
// OverflowException for a number that does not fit.
int32_t ToInt(const Text& s);

} // namespace game::ExtensionMethod
