#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "core/settings/Platform.h"
#include "data/rewards/RewardType.h"
#include "data/rewards/SystemSupport.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {

class ItemData;
class RaceType;
class RewardItem;
enum class ItemFlag : int32_t;
enum class RewardPickType : int32_t;

// Puts rewards together: each operation adds to `target`.
//
// Client and servers draw alike from the generator that they are given. Only whether an item gets the flags
// of its entry is left to randomStatic. Periods are in hours.
namespace RewardInfoHelper {

// The calling thread's own generator. It also serves callers that have none.
extern thread_local MersenneTwister randomStatic;

// --- Entries of reward rows ---

// Adds what an entry gives, `rewardCount` times what it says. False when that is nothing.
//
// The things last for the period, 0 for the one that the entry names. Items also get the parent's flags. An
// entry that refers to another row draws from that with the drop rate and, unless it has its own, the pick
// type.
bool addRewardItem(RewardInfo& target, const RaceType& race, MersenneTwister& random, const RewardItem& item,
                   int32_t period, float dropRate, std::span<const ItemFlag> parentFlags,
                   RewardPickType nestedPickType, int32_t rewardCount);

// Draws `totalCount` times from the entries of a row, as its own pick type or the default one has it. The
// drop rate raises the chances of entries that are drawn each by its own. For the rest see addRewardItem.
void pickRewardItemsFromPreset(RewardInfo& target, const RaceType& race, MersenneTwister& random,
                               const RewardData& preset, int32_t totalCount, int32_t period,
                               RewardPickType defaultPickType, float dropRate,
                               std::span<const ItemFlag> parentFlags);

// Any of them, or null when there is none. The probabilities are not used.
const ItemData* PickItem(std::span<const ItemData* const> items, std::string_view probId,
                         MersenneTwister& random);

// --- Things ---

// Stackable items join their stack, others come one by one. Each of these gets the parent's flags and, with
// the chance flagProb, all of `flags`. ItemFlag::Gotcha among them needs no luck, and such an item never
// comes unidentified. False for a disabled item.
bool doAddItem(RewardInfo& target, const ItemData& data, int32_t count, uint8_t strengthen, uint8_t tier,
               int32_t period, OptionSlotNum optionSlotNum, std::span<const ItemFlag> parentFlags,
               std::span<const ItemFlag> flags, float flagProb);
// Plain items or a stack of their own. False for a type without a row.
bool doAddItem(RewardInfo& target, ItemType itemType, int32_t count);
void doAddPet(RewardInfo& target, std::string_view petId, int32_t period);
void doAddVehicle(RewardInfo& target, std::string_view vehicleId, int32_t period);
// By the name of a SystemSupport::SupportType. False for another name, and for a value of 0 where it needs
// one.
bool doAddSystemSupport(RewardInfo& target, std::string_view supportType, int32_t supportValue,
                        SystemSupport::SrcType source);

// --- Points and experience ---

// Adds points of any kind but experience. An amount below 1 adds nothing.
void addRewardPoint(RewardInfo& target, const RewardInfoCreator::BonusInfo& bonusInfo, RewardType type,
                    int64_t amount);
// The same for crystals as well, which need to know their platform and what gave them.
void addPointOrCrystal(RewardInfo& target, const RewardInfoCreator::BonusInfo& bonusInfo, RewardType type,
                       int64_t amount, std::string_view storeId, Platform platform = Platform::Character);
// Adds the points of a row. Its experience goes to the two sums, for addExpReward.
void addRewardPoints(RewardInfo& target, MersenneTwister& random,
                     const RewardInfoCreator::BonusInfo& bonusInfo, const RewardData& preset, float goldRate,
                     int64_t& exp, float& expRate);
// Sets what a gain of experience makes of the character. The gain is `exp` and expRate times what its level
// takes, but less when the level of the monster, or of the party member, is another. The bonus is not used.
void addExpReward(RewardInfo& target, const TeamInfo& teamInfo, int32_t monLevel,
                  const RewardInfoCreator::BonusInfo& bonusInfo, bool isParty, int64_t exp, float expRate);

// The same gain, or so many times as much, for what the character is now. A reward that has waited was made
// for another level.
void renewExp(RewardInfo& target, const TeamInfo& teamInfo, float times = 1);

// Whether the tables name all its things. They may have changed since a reward that has waited was made.
bool isKnown(const RewardInfo& reward);

} // namespace RewardInfoHelper

} // namespace game
