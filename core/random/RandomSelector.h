#pragma once

#include <cstdint>
#include <iterator>
#include <span>

// Choices by weight.
namespace game::RandomSelector {

// An index of the list of weights; -1 when they add up to 0. One draw from the calling thread's own
// generator, for choices that nobody has to repeat.
int32_t select(std::span<const float> chanceList);

// The element at a place from 0 to the sum of the weights, which the caller has drawn; null when no weight is
// above 0. Draws can round up to the sum itself: there stands the last element.
template <class Elements, class WeightOf>
auto* elementAt(float place, const Elements& list, WeightOf weightOf) {
    decltype(&*std::begin(list)) found = nullptr;
    for (const auto& element : list) {
        const float weight = weightOf(element);
        if (!(weight > 0)) continue;
        found = &element;
        if ((place -= weight) < 0) break;
    }
    return found;
}

} // namespace game::RandomSelector
