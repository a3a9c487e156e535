#pragma once

#include "core/containers/ContainerAggregates.h"
#include "core/containers/ContainerExtention.h"

// Operations on short arrays of numbers that may be absent, such as the counters in records. What changes an
// array gives it back changed: `counts = SafeSet(std::move(counts), 3, 1)`.
namespace game::ArrayExtention {

// 0 past the end.
template <class Array>
internal::ElementType<Array> SafeGet(const Array& arr, int32_t idx) {
    return ContainerExtention::Get(arr, idx);
}

// The array grows to `idx` as needed, filled up with 0.
template <class Array>
[[nodiscard]] Array SafeSet(Array arr, int32_t idx, internal::ElementType<Array> val) {
    ContainerExtention::Set(internal::editable(arr), idx, val);
    return arr;
}

template <class Array>
[[nodiscard]] Array SafeAdd(Array arr, internal::ElementType<Array> val) {
    internal::editable(arr).push_back(val);
    return arr;
}

template <class Array>
bool Contains(const Array& arr, internal::ElementType<Array> val) {
    return ContainerExtention::IndexOf2(arr, [&](const auto& element) { return element == val; }) >= 0;
}

template <class Array>
bool SafeContains(const Array& arr, internal::ElementType<Array> val) {
    return Contains(arr, val);
}

// Without every element that equals `val`. An absent array stays absent.
template <class Array>
[[nodiscard]] Array SafeRemove(Array arr, internal::ElementType<Array> val) {
    if (Contains(arr, val)) std::erase(internal::editable(arr), val);
    return arr;
}

using ContainerExtention::Sum;

// A new, empty array.
inline std::vector<int32_t> Clear() {
    return {};
}

// The values in a row: an array of bytes when all of them are bytes. An absent value counts as 0.
template <class... Values>
auto ToArray(const Values&... vals) {
    using Element = std::conditional_t<(std::same_as<Values, uint8_t> && ...), uint8_t, int32_t>;
    return std::vector<Element>{vals...};
}

// The numbers without the zeros, wherever they stand.
inline std::vector<int32_t> TrimZero(std::vector<int32_t> vals) {
    std::erase(vals, 0);
    return vals;
}

} // namespace game::ArrayExtention
