#pragma once

#include <cstdint>
#include <limits>
#include <memory>

#include "core/containers/ContainerTraits.h"
#include "core/generic/Exception.h"

namespace game::internal {

struct DefaultOrder {
    template <class Key>
    int operator()(const Key& a, const Key& b) const {
        return a < b ? -1 : b < a ? 1 : 0;
    }
};

// The first element whose score is better than `best` and all scores before it.
template <class Sequence, class Score, class ScoreOf, class IsBetter>
ElementOf<Sequence> bestAbove(Sequence&& list, Score best, ScoreOf&& scoreOf, IsBetter&& isBetter) {
    const auto end = std::end(std::as_const(list));
    auto chosen = end;
    for (auto it = std::begin(std::as_const(list)); it != end; ++it) {
        const Score score = scoreOf(*it);
        if (!isBetter(score, best)) continue;
        best = score;
        chosen = it;
    }
    if (chosen == end) return defaultOf<ElementType<Sequence>>();
    return *chosen;
}

// The first element whose key no other is better than.
template <class Sequence, class KeyOf, class IsBetter>
ElementOf<Sequence> bestBy(Sequence&& source, KeyOf&& keyOf, IsBetter&& isBetter) {
    if (isNull(source)) throw ArgumentException("Value cannot be null: source");
    const auto end = std::end(std::as_const(source));
    auto chosen = std::begin(std::as_const(source));
    if (chosen == end) throw InvalidOperationException("Sequence contains no elements");
    auto best = keyOf(*chosen);
    for (auto it = std::next(chosen); it != end; ++it) {
        auto key = keyOf(*it);
        if (!isBetter(key, best)) continue;
        best = std::move(key);
        chosen = it;
    }
    return *chosen;
}

template <class T>
T cloneElement(const T& element) {
    return element;
}

template <class T>
std::shared_ptr<T> cloneElement(const std::shared_ptr<T>& element) {
    static_assert(sizeof(T) > 0, "only the complete class says whether its objects are copied");
    if constexpr (requires { element->Clone(); }) {
        if (!element) return nullptr;
        auto clone = element->Clone();
        if constexpr (std::convertible_to<decltype(clone), std::shared_ptr<T>>) {
            return clone;
        } else {
            auto object = std::dynamic_pointer_cast<T>(clone);
            if (clone && !object)
                throw InvalidCastException("The clone is of another type than the original");
            return object;
        }
    } else {
        return element;
    }
}

} // namespace game::internal

// Counts, sums, best elements, clones and conversions: see ContainerExtention.h. The functions passed in must
// not change the container.
namespace game::ContainerExtention {

// How many elements pass. Null ones are not asked.
template <class Sequence, class Predicate>
int32_t Count(const Sequence& arr, Predicate&& predicate) {
    int32_t count = 0;
    for (const auto& element : arr) {
        if (!internal::isNull(element) && predicate(element)) ++count;
    }
    return count;
}

// The same for pointers to a base class, with a predicate on `const T&`. All elements must be T.
template <class T, class Sequence, class Predicate>
int32_t Count(const Sequence& arr, Predicate&& predicate) {
    return Count(arr, [&](const auto& element) {
        const T* object = dynamic_cast<const T*>(&*element);
        if (!object) throw InvalidCastException("An element is of another type");
        return predicate(*object);
    });
}

// In the type of the values, in the order of the list: integers wrap, floats add in single precision.
template <class L, class Func>
auto Sum(const L& list, Func&& func) {
    decltype(func(*std::begin(list)) + func(*std::begin(list))) sum = 0;
    for (const auto& element : list) sum += func(element);
    return sum;
}

template <class L>
auto Sum(const L& list) {
    return Sum(list, [](const auto& element) { return element; });
}

// The first element with the largest value. One whose value is the lowest of its type (0 for unsigned ones)
// or not a number is never chosen.
template <class L, class Func>
internal::ElementOf<L> Max(L&& list, Func&& func) {
    using Value = std::remove_cvref_t<decltype(func(*std::begin(std::as_const(list))))>;
    return internal::bestAbove(std::forward<L>(list), std::numeric_limits<Value>::lowest(), func,
                               [](Value value, Value best) { return value > best; });
}

// The first element with the smallest key. Throws "Sequence contains no elements". The result of
// comparer(a, b) is compared with 0.
template <class Sequence, class Selector, class Comparer = internal::DefaultOrder>
internal::ElementOf<Sequence> MinBy(Sequence&& source, Selector&& selector, Comparer&& comparer = {}) {
    return internal::bestBy(std::forward<Sequence>(source), selector,
                            [&](const auto& key, const auto& best) { return comparer(key, best) < 0; });
}

// The first element with the largest key, otherwise as MinBy.
template <class Sequence, class Selector, class Comparer = internal::DefaultOrder>
internal::ElementOf<Sequence> MaxBy(Sequence&& source, Selector&& selector, Comparer&& comparer = {}) {
    return internal::bestBy(std::forward<Sequence>(source), selector,
                            [&](const auto& key, const auto& best) { return comparer(key, best) > 0; });
}

// Scores the elements of a list.
template <class T>
class IEval {
public:
    virtual ~IEval() = default;
    virtual float eval(T t) const = 0;
};

// The first element with the lowest score. Infinity and what is not a number are never chosen.
template <class L, class T>
internal::ElementOf<L> SelectOneOrderBy(L&& list, const IEval<T>& eval) {
    return internal::bestAbove(
        std::forward<L>(list), std::numeric_limits<float>::max(),
        [&](const auto& element) { return eval.eval(element); },
        [](float score, float best) { return score < best; });
}

// The first element with the highest score.
template <class L, class T>
internal::ElementOf<L> SelectOneOrderByDesc(L&& list, const IEval<T>& eval) {
    return Max(std::forward<L>(list), [&](const auto& element) { return eval.eval(element); });
}

template <class L, class Func>
auto ConvertAll(const L& list, Func&& func) {
    std::vector<std::remove_cvref_t<decltype(func(*std::begin(list)))>> converted;
    converted.reserve(list.size());
    for (const auto& element : list) converted.push_back(func(element));
    return converted;
}

// An absent list gives an absent one.
template <class T, class Converter>
auto ConvertAllSafe(const List<T>& list, Converter&& converter) {
    List<std::remove_cvref_t<decltype(converter(*list.begin()))>> converted;
    if (list.present()) converted = ConvertAll(list, converter);
    return converted;
}

// Leaves out the results that are null.
template <class L, class Converter>
auto ConvertAllWithoutNull(const L& list, Converter&& converter) {
    auto converted = ConvertAll(list, converter);
    std::erase_if(converted, [](const auto& result) { return internal::isNull(result); });
    return converted;
}

// A copy one level deep: objects held by shared_ptr are copied too if their class offers
// `std::shared_ptr<...> Clone() const`, and shared otherwise.
template <class T>
std::vector<T> Clone(const std::vector<T>& list) {
    return ConvertAll(list, [](const T& element) { return internal::cloneElement(element); });
}

template <internal::KeyedMap Map>
Map Clone(const Map& dic) {
    Map copy;
    if constexpr (requires { copy.reserve(dic.size()); }) copy.reserve(dic.size());
    for (const auto& [key, value] : dic) copy[key] = internal::cloneElement(value);
    return copy;
}

// An absent list or dictionary gives an absent one.
template <class Container>
Maybe<Container> Clone(const Maybe<Container>& container) {
    return container.present() ? Maybe<Container>(Clone(*container)) : Maybe<Container>();
}

} // namespace game::ContainerExtention
