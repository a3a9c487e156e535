#pragma once

#include <concepts>
#include <iterator>
#include <type_traits>

#include "core/containers/Maybe.h"

// What the container operations know of the containers they are given.
namespace game::internal {

template <class Sequence>
using ReadElement = decltype(*std::begin(std::declval<const std::remove_reference_t<Sequence>&>()));

template <class Sequence>
using ElementType = std::remove_cvref_t<ReadElement<Sequence>>;

// How an element is given to the caller: in place, but as a copy out of a sequence that ends with the call.
template <class Sequence>
using ElementOf = std::conditional_t<std::is_lvalue_reference_v<Sequence> &&
                                         std::is_lvalue_reference_v<ReadElement<Sequence>>,
                                     const ElementType<Sequence>&, ElementType<Sequence>>;

// What a read gives where there is nothing to read.
template <class T>
const T& defaultOf() {
    static const T value{};
    return value;
}

template <class T>
concept Pointer = requires(const T& value) {
    *value;
    value == nullptr;
};

// Numbers and records by value are never null.
template <class T>
bool isNull(const T& value) {
    if constexpr (requires { value.absent(); }) {
        return value.absent();
    } else if constexpr (Pointer<T>) {
        return value == nullptr;
    } else {
        return false;
    }
}

// The elements of a list that may be absent, to change them: it is present from then on.
template <class T>
std::vector<T>& editable(std::vector<T>& list) {
    return list;
}
template <class T>
std::vector<T>& editable(List<T>& list) {
    return list.edit();
}

template <class T>
constexpr bool isMap = requires {
    typename T::mapped_type;
};
template <class T>
constexpr bool isMap<Maybe<T>> = isMap<T>;

// Dictionary, std::map, std::unordered_map, and one of them that may be absent.
template <class T>
concept KeyedMap = isMap<std::remove_cvref_t<T>>;

template <class T>
concept NoMap = !KeyedMap<T>;

template <KeyedMap Map>
using MappedType =
    std::remove_cvref_t<decltype(std::begin(std::declval<const std::remove_reference_t<Map>&>())->second)>;

// How a value is given to the caller, as ElementOf.
template <KeyedMap Map>
using MappedOf = std::conditional_t<std::is_lvalue_reference_v<Map>, const MappedType<Map>&, MappedType<Map>>;

// The value under the key, or null.
template <class Map, class Key>
auto* findValue(Map& map, const Key& key) {
    if constexpr (requires { map.absent(); }) {
        return findValue(*map, key);
    } else {
        const auto found = map.find(key);
        if constexpr (std::is_pointer_v<decltype(map.find(key))>) {
            return found;
        } else {
            return found == map.end() ? nullptr : &found->second;
        }
    }
}

} // namespace game::internal
