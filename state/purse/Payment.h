#pragma once

#include <cstdint>
#include <vector>

#include "data/store/BuyItemResultType.h"

namespace game {

class PointElem;
class StorePriceInfo;
class TeamInfo;

// How characters pay what the store and others ask for.
namespace Payment {

// Ok when the character can pay it so many times. Real money is the platform's matter: Ok.
BuyItemResultType check(const TeamInfo& team, const StorePriceInfo& price, int32_t amount);

// --- Whoever takes a price has checked that ---

// The items of a price, so many times. Points are another matter.
void payMaterial(TeamInfo& team, const StorePriceInfo& price, int32_t amount);
// Takes the whole price, so many times. What it takes in points is added to the list.
void pay(TeamInfo& team, const StorePriceInfo& price, int32_t amount, std::vector<PointElem>& points);

} // namespace Payment
} // namespace game
