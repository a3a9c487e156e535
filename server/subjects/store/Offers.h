#pragma once

#include <cstdint>

namespace game {

class Player;
class RewardInfo;
class StoreData;

// Who may buy what in the store, for whatever money.
namespace Offers {

// Whether the offer is open now, and for this character.
bool isOpen(const Player& player, const StoreData& offer);
// Whether the limits of the offer let the character buy that many more.
bool isUnderLimit(const Player& player, const StoreData& offer, int32_t amount);
// Some offers come in a series: whether the character has bought as much as it can of the last one before
// that is for it.
bool isItsTurn(const Player& player, const StoreData& offer);

// Adds the mileage that some offers give to what was bought.
void addMileage(RewardInfo& bought, const StoreData& offer, int32_t amount, int32_t priceIdx);

} // namespace Offers
} // namespace game
