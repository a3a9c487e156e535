#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "data/framework/DataTable.h"
#include "data/rewards/RewardData.h"

namespace game {

class ISpawnInfoData;
class PetData;
class VehicleData;

class RewardTable : public DataTable<RewardData, std::string> {
public:
    // Whether an entry of the reward itself gives something for a limited time.
    bool IsPeriodReward(std::string_view rewardId) const;

    // The rows of the loaded table in the order of their ids, without those that are missing.
    static std::vector<const RewardData*> BuildRewardList(const List<std::string>& rewardIds);

    // Which rewards can give a thing, by their ids. For one thing, whoever asks for it.
    using Cache = std::unordered_map<std::string, bool>;
    // Whether the reward, the rewards that it refers to or the boxes in them can give the item. Not for no
    // reward.
    static bool IsItemIncludedInReward(const RewardData* reward, const ItemData& itemData,
                                       Cache& rewardCache);
    static bool IsItemIncludedInReward(std::string_view rewardId, const ItemData& itemData,
                                       Cache& rewardCache);
    // The same for all that a kill can bring.
    static bool IsItemIncludedInReward(const ISpawnInfoData& spawnInfoData, const ItemData& itemData,
                                       Cache& rewardCache);
    // The same for pets and vehicles, which are not looked for in boxes.
    static bool IsPetIncludedInReward(const RewardData* reward, const PetData& petData, Cache& rewardCache);
    static bool IsPetIncludedInReward(std::string_view rewardId, const PetData& petData, Cache& rewardCache);
    static bool IsVehicleIncludedInReward(const RewardData* reward, const VehicleData& vehicleData,
                                          Cache& rewardCache);
    static bool IsVehicleIncludedInReward(std::string_view rewardId, const VehicleData& vehicleData,
                                          Cache& rewardCache);
};

} // namespace game
