#pragma once

#include <vector>

namespace game {

class ItemData;
class PetData;
class RewardItem;
class VehicleData;

// The table rows of all that an entry of a reward row can give by itself: the one that it names, or those of
// its group. None for an entry of another kind.
namespace RewardItemGoods {

std::vector<const ItemData*> items(const RewardItem& entry); // for all races
std::vector<const PetData*> pets(const RewardItem& entry);
std::vector<const VehicleData*> vehicles(const RewardItem& entry);

} // namespace RewardItemGoods
} // namespace game
