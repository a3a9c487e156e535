#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <variant>

#include "core/generic/Enum.h"
#include "data/characters/levels/GainExpInfo.h"
#include "data/items/ItemType.h"
#include "data/rewards/PointElem.h"

namespace game {

class ItemSchema;
class MaterialSchema;
class PetSchema;
class QuestScrollSchema;
class RewardInfo;
class VehicleSchema;

// The parts of a reward, as bits.
GAME_ENUM(RewardFlag, Exp = 1, CashPurchased = 2, Points = 4, Items = 8, Materials = 16, QuestScroll = 32,
          Vehicles = 64, Pets = 128, ContentOpen = 256, CraftRecipes = 512, SystemSupports = 1024,
          All = 268435455)

// All but some: RewardFlag::All - RewardFlag::SystemSupports.
constexpr RewardFlag operator-(RewardFlag flags, RewardFlag without) {
    return RewardFlag{static_cast<int32_t>(flags) & ~static_cast<int32_t>(without)};
}

// Questions about rewards. A reward may be null, which counts as an empty one.
namespace RewardInfoUtil {

// Whether it has nothing of the parts that the flags name.
bool IsEmpty(const RewardInfo* reward, RewardFlag checkFlags);

int64_t GetGainExp(const RewardInfo* reward);
int64_t GetGold(const RewardInfo* reward);
int64_t GetCrystal(const RewardInfo* reward); // premium currency, of all purchases
// Whether it has nothing else, and no new level either.
bool IsGoldExpOnly(const RewardInfo* reward);

// One thing of a reward as players see it: experience, points, a row or a recipe.
using Entry = std::variant<std::monostate, GainExpInfo, PointElem, std::shared_ptr<ItemSchema>,
                           std::shared_ptr<MaterialSchema>, std::shared_ptr<QuestScrollSchema>,
                           std::shared_ptr<VehicleSchema>, std::shared_ptr<PetSchema>, ItemType>;
// How many there are, counting purchases of premium currency as well.
int32_t Count(const RewardInfo* reward);
// The one at a place from 0 on, std::monostate past the last. Premium currency has no place.
Entry get(const RewardInfo* reward, int32_t idx);

// How many places it takes in a bag, for which hasMaterial tells whether a stack of an item type is there.
int32_t NeedInventorySpace(const RewardInfo* reward,
                           const std::function<bool(int32_t itemType)>& hasMaterial);

// How much there is of each part, in a line for logs.
std::string BuildSummary(const RewardInfo* reward);
// What developers got from many draws: writes "CheatReward_" with the time into the working directory.
void WriteRewardStatistic(std::span<const std::shared_ptr<RewardInfo>> drawn);

} // namespace RewardInfoUtil

} // namespace game
