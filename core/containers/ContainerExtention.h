#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <typeinfo>

#include "core/containers/ContainerTraits.h"
#include "core/generic/Exception.h"
#include "core/pools/ListPool.h"
#include "core/pools/PooledContainer.h"

namespace game::internal {

void requireNotNegative(int32_t value, const char* name);
[[noreturn]] void throwInvalidElement(const std::type_info& elementType);

template <class L>
void requireElements(const L& list) {
    if (list.size() == 0) throw InvalidOperationException("List is empty");
}

// The object that a pointer of whatever kind points to.
template <class Pointer>
auto* objectOf(const Pointer& pointer) {
    if constexpr (std::is_pointer_v<Pointer>) {
        return pointer;
    } else {
        return pointer.get();
    }
}

template <class L>
ElementType<L> takeAt(L& list, std::size_t index) {
    auto& elements = editable(list);
    ElementType<L> element = std::move(elements[index]);
    elements.erase(elements.begin() + static_cast<std::ptrdiff_t>(index));
    return element;
}

// Appends for the index -1.
template <class T>
void putAt(std::vector<T>& list, int32_t index, T&& val) {
    if (index < 0) {
        list.push_back(std::move(val));
    } else {
        list[index] = std::move(val);
    }
}

template <class T, class Argument>
void appendArgument(std::vector<T>& list, const Argument& argument) {
    if (isNull(argument)) throwInvalidElement(typeid(T));
    if constexpr (std::convertible_to<const Argument&, T>) {
        list.push_back(argument);
    } else {
        list.insert(list.end(), argument.begin(), argument.end());
    }
}

} // namespace game::internal

// Operations on lists and dictionaries that spare the caller the tests for absence and range. Here stand
// those that read and change them; sums, best elements, clones and conversions are in ContainerAggregates.h,
// random picks in RandomPicks.h.
//
// Reads take a List, which reads as empty while it is absent, a vector, a span or the like, and give
// references into it. Where there is nothing to read they give a default value: 0, false, null.
// What makes a list longer takes its vector: `Set(record.counts.edit(), 3, 1)`.
namespace game::ContainerExtention {

// --- Reading lists ---

template <class L>
bool IsEmpty(const L& list) {
    return list.size() == 0;
}

template <class L>
bool IsNotEmpty(const L& list) {
    return list.size() != 0;
}

template <class L>
internal::ElementOf<L> Get(L&& list, int32_t idx) {
    if (idx < 0 || static_cast<std::size_t>(idx) >= list.size()) {
        return internal::defaultOf<internal::ElementType<L>>();
    }
    return list[idx];
}

template <internal::NoMap L>
internal::ElementType<L> Get(const L& list, int32_t idx, const internal::ElementType<L>& defVal) {
    if (idx < 0 || static_cast<std::size_t>(idx) >= list.size()) return defVal;
    return list[idx];
}

// An index outside the list reads the element at that end.
template <class L>
internal::ElementOf<L> GetClamp(L&& list, int32_t idx) {
    const int32_t last = static_cast<int32_t>(list.size()) - 1;
    return Get(std::forward<L>(list), std::min(std::max(idx, 0), last));
}

template <class L>
internal::ElementOf<L> GetFirstSafe(L&& list) {
    return Get(std::forward<L>(list), 0);
}

template <class L>
internal::ElementOf<L> GetLastSafe(L&& list) {
    return GetClamp(std::forward<L>(list), INT32_MAX);
}

// Throws "List is empty".
template <class L>
internal::ElementOf<L> Last(L&& list) {
    internal::requireElements(list);
    return GetLastSafe(std::forward<L>(list));
}

// Up to `count` elements from `startIndex` on.
template <class L>
std::vector<internal::ElementType<L>> GetRangeSafe(const L& source, int32_t startIndex, int32_t count) {
    internal::requireNotNegative(startIndex, "startIndex");
    internal::requireNotNegative(count, "count");
    const std::size_t begin = std::min<std::size_t>(startIndex, source.size());
    const std::size_t end = begin + std::min<std::size_t>(count, source.size() - begin);
    return std::vector<internal::ElementType<L>>(source.begin() + begin, source.begin() + end);
}

// The last `count` elements, or all when there are fewer. They are not copied: the list must stay as it is.
template <class L>
std::span<const internal::ElementType<L>> GetLastRange(const L& list, int32_t count) {
    internal::requireNotNegative(count, "count");
    const std::span<const internal::ElementType<L>> all(list.begin(), list.end());
    return all.last(std::min<std::size_t>(count, all.size()));
}
template <class L>
void GetLastRange(const L&& list, int32_t count) = delete;

// The index of the first element that passes, or -1.
template <class L, class Check>
int32_t IndexOf2(const L& list, Check&& check) {
    int32_t index = 0;
    for (const auto& element : list) {
        if (check(element)) return index;
        ++index;
    }
    return -1;
}

// The index of the first element that refers to the very object `val`, or -1.
template <class L, class Pointer>
int32_t FindIndexValue(const L& list, const Pointer& val) {
    return IndexOf2(
        list, [&](const auto& element) { return internal::objectOf(element) == internal::objectOf(val); });
}

// An absent list equals only another absent one.
inline bool ListEquals(const List<int32_t>& a, const List<int32_t>& b) {
    return a == b;
}

// --- Writing and growing lists ---

// Default elements fill the gap up to `idx`.
template <class T>
void Set(std::vector<T>& list, int32_t idx, std::type_identity_t<T> val) {
    internal::requireNotNegative(idx, "idx");
    if (static_cast<std::size_t>(idx) >= list.size()) list.resize(static_cast<std::size_t>(idx) + 1);
    list[idx] = std::move(val);
}

// Replaces the first element that passes the test, or appends.
template <class T, std::predicate<const T&> Test>
void Set(std::vector<T>& list, std::type_identity_t<T> val, Test&& test) {
    internal::putAt(list, IndexOf2(list, test), std::move(val));
}

// Replaces the first element e for which check(e, val) holds, or appends.
template <class T, class Check>
void ReplaceOrAdd(std::vector<T>& source, std::type_identity_t<T> val, Check&& check) {
    const int32_t index = IndexOf2(source, [&](const T& element) { return check(element, val); });
    internal::putAt(source, index, std::move(val));
}

template <class T>
void AddUnique(std::vector<T>& source, std::type_identity_t<T> val) {
    const auto equal = [&](const T& element) { return element == val; };
    if (IndexOf2(source, equal) < 0) source.push_back(std::move(val));
}

template <class T>
void AddIf(std::vector<T>& source, std::type_identity_t<T> val, bool check) {
    if (check) source.push_back(std::move(val));
}

template <class T>
void AddNotNull(std::vector<T>& source, std::type_identity_t<T> val) {
    if (!internal::isNull(val)) source.push_back(std::move(val));
}

// Inserts into a list that is ascending by comparer(element, item), whose result is compared with 0. Behind
// its equals when they end the list, before them when they begin it, else before the one that bisection
// meets.
template <class T, class Comparer>
void AddSorted(std::vector<T>& list, std::type_identity_t<T> item, Comparer&& comparer) {
    const auto insert = [&](int32_t index) { list.insert(list.begin() + index, std::move(item)); };
    const int32_t count = static_cast<int32_t>(list.size());
    if (count == 0 || comparer(list.back(), item) <= 0) return insert(count);
    if (comparer(list.front(), item) >= 0) return insert(0);

    int32_t low = 0;
    int32_t high = count - 1;
    while (low <= high) {
        const int32_t middle = low + (high - low) / 2;
        const auto order = comparer(list[middle], item);
        if (order == 0) return insert(middle);
        if (order < 0) {
            low = middle + 1;
        } else {
            high = middle - 1;
        }
    }
    insert(low);
}

// Makes the list at least `count` long; it never gets shorter. With `setDefaultAll`, the first `count`
// elements become default ones. An absent list stays absent.
template <class L>
void Resize(L& list, int32_t count, bool setDefaultAll) {
    internal::requireNotNegative(count, "count");
    if (internal::isNull(list)) return;
    auto& elements = internal::editable(list);
    const std::size_t wanted = static_cast<std::size_t>(count);
    const std::size_t reset = setDefaultAll ? std::min(wanted, elements.size()) : 0;
    for (std::size_t i = 0; i < reset; ++i) elements[i] = internal::ElementType<L>();
    if (elements.size() < wanted) elements.resize(wanted);
}

// Removes the null elements.
template <class T>
void Compact(std::vector<T>& source) {
    std::erase_if(source, [](const T& element) { return internal::isNull(element); });
}

// --- Removing from lists, which may be absent and then stay so ---

// False when there was nothing to remove.
template <class L>
bool RemoveLast(L& list) {
    if (IsEmpty(list)) return false;
    internal::editable(list).pop_back();
    return true;
}

template <class L>
internal::ElementType<L> GetAndRemoveLast(L& list) {
    return IsEmpty(list) ? internal::ElementType<L>() : internal::takeAt(list, list.size() - 1);
}

template <class L>
internal::ElementType<L> GetAndRemoveFirst(L& list) {
    return IsEmpty(list) ? internal::ElementType<L>() : internal::takeAt(list, 0);
}

// Throws "List is empty".
template <class L>
internal::ElementType<L> RemoveAndGetLast(L& list) {
    internal::requireElements(list);
    return internal::takeAt(list, list.size() - 1);
}

// Throws "List is empty".
template <class L>
internal::ElementType<L> RemoveAndGetFirst(L& list) {
    internal::requireElements(list);
    return internal::takeAt(list, 0);
}

// Removes and gives the first element that passes.
template <class L, class Predicate>
internal::ElementType<L> FindAndRemove(L& list, Predicate&& predicate) {
    const int32_t index = IndexOf2(list, predicate);
    return index < 0 ? internal::ElementType<L>() : internal::takeAt(list, index);
}

// --- Building lists ---

// One list out of single values and lists of them: CreateList<GradeType>(GradeType::C, others). An argument
// that is absent throws.
template <class T, class... Arguments>
std::vector<T> CreateList(const Arguments&... args) {
    std::vector<T> list;
    (internal::appendArgument(list, args), ...);
    return list;
}

// A sorted copy. The result of comparison(a, b) is compared with 0.
template <class Sequence, class Comparison>
std::vector<internal::ElementType<Sequence>> CreateSorted(const Sequence& src, Comparison&& comparison) {
    std::vector<internal::ElementType<Sequence>> list(src.begin(), src.end());
    std::stable_sort(list.begin(), list.end(),
                     [&](const auto& a, const auto& b) { return comparison(a, b) < 0; });
    return list;
}

// --- Dictionaries: Dictionary, std::map and std::unordered_map ---

// The value under the key, or `def`.
template <internal::KeyedMap Map, class Key>
internal::MappedType<Map> Get(const Map& dic, const Key& key, const internal::MappedType<Map>& def) {
    const auto* value = internal::findValue(dic, key);
    return value ? *value : def;
}

// Adds the entry or replaces its value.
template <internal::KeyedMap Map>
void Set(Map& dic, const typename Map::key_type& key, typename Map::mapped_type value) {
    dic[key] = std::move(value);
}

// The value under the key; when it is new, what getDef() gives, which is kept.
template <internal::KeyedMap Map, class GetDef>
typename Map::mapped_type& TryGetAndAdd(Map& dic, const typename Map::key_type& key, GetDef&& getDef) {
    if (auto* value = internal::findValue(dic, key)) return *value;
    typename Map::mapped_type value = getDef();
    return dic[key] = std::move(value);
}

// Removes the entries whose value passes. All are tested before the first goes.
template <internal::KeyedMap Map, class Predicate>
void RemoveAll(Map& dic, Predicate&& predicate) {
    PooledContainer<ListPool<typename Map::key_type>> keys;
    for (const auto& [key, value] : dic) {
        if (predicate(value)) keys->push_back(key);
    }
    for (const auto& key : *keys) {
        if constexpr (requires { dic.remove(key); }) {
            dic.remove(key);
        } else {
            dic.erase(key);
        }
    }
}

} // namespace game::ContainerExtention
