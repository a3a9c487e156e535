#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <iterator>
#include <span>

#include "core/random/MersenneTwister.h"

// Choices by weight, and by chance. Weights are of any sum, whole numbers or not; those below 0 count as 0.
// Elements are named by pointers into the list, null for none. Callers without a generator draw from the
// calling thread's own, which nobody can repeat.
namespace game::RandomSelector {

// The element at a place from 0 to the sum of the weights, which the caller has drawn; null when no weight is
// above 0. Draws can round up to the sum itself: there stands the last element.
template <class Place, class Elements, class WeightOf>
auto* elementAt(Place place, const Elements& list, WeightOf weightOf) {
    decltype(&*std::begin(list)) found = nullptr;
    for (const auto& element : list) {
        const Place weight = std::invoke(weightOf, element);
        if (!(weight > 0)) continue;
        found = &element;
        if ((place -= weight) < 0) break;
    }
    return found;
}

template <class Elements, class WeightOf>
auto sumOf(const Elements& list, WeightOf weightOf) {
    std::remove_cvref_t<std::invoke_result_t<WeightOf, decltype(*std::begin(list))>> total{};
    for (const auto& element : list) total += std::max(std::invoke(weightOf, element), decltype(total){});
    return total;
}

// With a total of the caller's. What it has above the sum of the weights belongs to no element and gives
// null. One draw; none, and null, for 0.
template <class Sum, class Elements, class WeightOf>
auto* select(MersenneTwister& random, Sum total, const Elements& list, WeightOf weightOf) {
    using Element = decltype(elementAt(total, list, weightOf));
    if (total == 0) return Element{};
    const Sum place = random.Next(Sum{}, total);
    const Sum sum = sumOf(list, weightOf);
    return sum < total && place >= sum ? Element{} : elementAt(place, list, weightOf);
}

template <class Elements, class WeightOf>
auto* select(const Elements& list, WeightOf weightOf) {
    return select(MersenneTwister::instance, sumOf(list, weightOf), list, weightOf);
}

// An index of the list of weights; -1 when they add up to 0.
int32_t select(std::span<const float> chanceList);

// The index of the first element whose chance, from 0 to 1, hits when its turn comes; -1 when none does. One
// draw for each turn.
template <class Elements, class ChanceOf = std::identity>
int32_t PickCascade(MersenneTwister& random, const Elements& list, ChanceOf chanceOf = {}) {
    const auto hits = [&](const auto& element) { return random.hits(std::invoke(chanceOf, element)); };
    const auto hit = std::find_if(std::begin(list), std::end(list), hits);
    return hit == std::end(list) ? -1 : static_cast<int32_t>(hit - std::begin(list));
}

} // namespace game::RandomSelector
