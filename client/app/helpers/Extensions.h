#pragma once

#include <cstdint>
#include <iterator>
#include <type_traits>
#include <utility>

// Calls a function for each element of a range in order. The function takes the element or, besides, its
// position from 0. An exception from it ends the loop and reaches the caller.
namespace game::Extensions {

namespace internal {
template <class Call, class Element>
decltype(auto) callWith(Call& call, Element& element, int32_t index) {
    if constexpr (std::is_invocable_v<Call&, Element&, int32_t>) {
        return call(element, index);
    } else {
        return call(element);
    }
}
} // namespace internal

template <class Source, class Action>
void Iterate(Source&& source, Action action) {
    int32_t index = 0;
    for (auto& element : source) internal::callWith(action, element, index++);
}
template <class Source, class Action>
void Apply(Source&& source, Action action) {
    Iterate(source, std::move(action));
}

// Returns the range. If the function returns a value, that replaces the element. The function may add
// elements to a list, or remove some.
template <class Source, class Call>
Source&& ForEach(Source&& source, Call call) {
    using Element = decltype(*std::begin(source));
    if constexpr (std::is_void_v<decltype(internal::callWith(call, std::declval<Element&>(), 0))>) {
        Iterate(source, std::move(call));
    } else {
        for (std::size_t i = 0; i < std::size(source); ++i) {
            auto converted = internal::callWith(call, source[i], static_cast<int32_t>(i));
            if (i < std::size(source)) source[i] = std::move(converted);
        }
    }
    return std::forward<Source>(source);
}

} // namespace game::Extensions
