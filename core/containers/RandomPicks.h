#pragma once

#include "core/containers/ContainerAggregates.h"
#include "core/containers/ContainerExtention.h"

// Random picks from lists: see ContainerExtention.h. `random` is a MersenneTwister. Client and servers must
// pick alike, so the number of its draws and their order are fixed. An empty list draws nothing and gives a
// default value.
namespace game::ContainerExtention {

// Every element has the same chance. One draw.
template <class L, class Random>
internal::ElementOf<L> Pick(L&& list, Random& random) {
    return Get(std::forward<L>(list), IsEmpty(list) ? 0 : random.Next(static_cast<int32_t>(list.size())));
}

// getProb(element) is the element's weight, asked for twice. One draw. If all weights are 0, the last
// element.
template <class L, class Random, class GetProb>
internal::ElementOf<L> PickByProb(L&& list, Random& random, GetProb&& getProb) {
    if (IsEmpty(list)) return GetFirstSafe(std::forward<L>(list));
    const auto weightOf = [&](const auto& element) -> float { return getProb(element); };
    float rest = random.Next(0.0f, Sum(list, weightOf));
    const int32_t index = IndexOf2(list, [&](const auto& element) {
        const float weight = weightOf(element);
        if (rest < weight) return true;
        rest -= weight;
        return false;
    });
    return index < 0 ? Last(std::forward<L>(list)) : Get(std::forward<L>(list), index);
}

// getProb(element) is the chance, from 0 to 1, that the element is taken when its turn comes; 1 is certain.
// One draw for each element that has its turn. The last element when none is taken.
template <class L, class Random, class GetProb>
internal::ElementOf<L> PickCascade(L&& list, Random& random, GetProb&& getProb) {
    const int32_t index = IndexOf2(list, [&](const auto& element) {
        const float chance = getProb(element);
        return random.NextFloat() < chance || chance >= 1; // a draw can be exactly 1
    });
    return index < 0 ? GetLastSafe(std::forward<L>(list)) : Get(std::forward<L>(list), index);
}

// The first element from a random place on, and then from the front, that passes; a default value when none
// does. One draw.
template <class L, class Random, class Checker>
internal::ElementOf<L> PickIf(L&& list, Random& random, Checker&& checker) {
    const int32_t count = static_cast<int32_t>(list.size());
    const int32_t start = count == 0 ? 0 : random.Next(count);
    for (int32_t i = 0; i < count; ++i) {
        const int32_t index = (start + i) % count;
        if (checker(list[index])) return Get(std::forward<L>(list), index);
    }
    return internal::defaultOf<internal::ElementType<L>>();
}

// A copy in random order. One draw for each element.
template <class L, class Random>
std::vector<internal::ElementType<L>> Shuffle(const L& list, Random& random) {
    std::vector<internal::ElementType<L>> shuffled(list.begin(), list.end());
    const int32_t count = static_cast<int32_t>(shuffled.size());
    for (int32_t i = 0; i < count; ++i) {
        const int32_t other = random.Next(i, count);
        std::swap(shuffled[i], shuffled[other]);
    }
    return shuffled;
}

// `count` elements. None comes twice before all have come. One draw for each element of the list, and again
// for each further round.
template <class L, class Random>
std::vector<internal::ElementType<L>> PickN(const L& list, Random& random, int32_t count) {
    std::vector<internal::ElementType<L>> picked;
    if (IsEmpty(list)) return picked;
    while (static_cast<int32_t>(picked.size()) < count) {
        const auto round = Shuffle(list, random);
        const std::size_t missing = count - picked.size();
        picked.insert(picked.end(), round.begin(), round.begin() + std::min(missing, round.size()));
    }
    return picked;
}

} // namespace game::ContainerExtention
