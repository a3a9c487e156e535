#pragma once

#include <cstdint>

namespace game {

class CollectionPeriod;
class Label;

// How long a collection or a stone can be had or lasts, and how long a complete one still does.
namespace PeriodLabels {

// The end is in USec, 0 for none. Both labels are hidden where there is no such time; without the first one
// nothing happens.
void show(Label* period, Label* remainTime, const CollectionPeriod& data, uint32_t end);

} // namespace PeriodLabels
} // namespace game
