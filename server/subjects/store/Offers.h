#pragma once

#include <cstdint>

namespace game {

class Player;
class RewardInfo;
class StoreData;

// Who may buy what in the store, for whatever money.
namespace Offers {

// Whether anybody may buy it now, and this character.
bool isOpen(const Player& player, const StoreData& offer);
// Whether he may buy so many more of it.
bool isUnderLimit(const Player& player, const StoreData& offer, int32_t amount);
// Some follow others, of which he has to buy all first, as long as they are for him.
bool isItsTurn(const Player& player, const StoreData& offer);

// Some give mileage to whoever buys them.
void addMileage(RewardInfo& bought, const StoreData& offer, int32_t amount, int32_t priceIdx);

} // namespace Offers
} // namespace game
