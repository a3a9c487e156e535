#pragma once

#include <cstdint>
#include <vector>

namespace game {

class PointElem;
class StorePriceInfo;
class TeamInfo;

// How characters pay what the store and others ask for. Whoever takes a price has checked before that they
// can: StorePriceInfo::Check.
namespace Payment {

// The items of a price, so many times. Points are another matter.
void payMaterial(TeamInfo& team, const StorePriceInfo& price, int32_t amount);
// All of it. What it takes in points is added to the list.
void pay(TeamInfo& team, const StorePriceInfo& price, int32_t amount, std::vector<PointElem>& points);

} // namespace Payment
} // namespace game
