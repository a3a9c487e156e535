#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string_view>

namespace game {

class FishingJobData;
class MersenneTwister;
class RewardData;
class RewardInfo;
class RewardItem;
class TeamInfo;
enum class ItemType : int32_t;
enum class OptionSlotNum : int32_t;
enum class Platform : int32_t;
enum class RewardType : int32_t;

// Makes rewards out of the rows and lists that describe them. Nothing is given to the character yet: only its
// race, level and experience count.
//
// Callers without a generator of their own pass RewardInfoHelper::randomStatic. A reward row may be null:
// what comes from none, or from a locked one, is null too.
namespace RewardInfoCreator {

// What raises the rewards of a character. 0.2 stands for 20 % more.
struct BonusInfo {
    float expBonus = 0; // not in use
    float itemDropBonus = 0;
    float goldDropBonus = 0;

    void Clear() { *this = {}; }

    static const BonusInfo Null; // no bonus
};

inline constexpr BonusInfo BonusInfo::Null;

struct PointDefInfo {
    RewardType type;
    int32_t count;
};

struct ItemDefInfo {
    ItemType type;
    int32_t count;
};

// --- Draws from reward rows ---

// What a killed monster gives, with the bonus experience. Locked rows give nothing. From several rows there
// is less when the monster's level is too far off for experience.
std::unique_ptr<RewardInfo> createRewardInfo(MersenneTwister& random, const TeamInfo& teamInfo,
                                             int32_t monLevel, const BonusInfo& bonusInfo,
                                             std::span<const RewardData* const> rewardPresets,
                                             int64_t bonusExp);
std::unique_ptr<RewardInfo> createRewardInfo(MersenneTwister& random, const TeamInfo& teamInfo,
                                             int32_t monLevel, const BonusInfo& bonusInfo,
                                             const RewardData* rewardPreset, int64_t bonusExp);

// What a draw gives to no character in particular: nothing that is for one race only, and no experience, so
// the monster's level and the bonus experience do not count. Null for no rows at all. Among several rows,
// locked ones count like others.
std::unique_ptr<RewardInfo> createRewardInfoNoTeam(MersenneTwister& random, int32_t monLevel,
                                                   const BonusInfo& bonusInfo, const RewardData* rewardPreset,
                                                   int64_t bonusExp);
std::unique_ptr<RewardInfo> createRewardInfoNoTeam(MersenneTwister& random, int32_t monLevel,
                                                   const BonusInfo& bonusInfo,
                                                   std::span<const RewardData* const> rewardPresets,
                                                   int64_t bonusExp);

// `totalCount` draws that were bought, and the row's points once. Crystals go to the platform. Null also when
// the draws give nothing.
std::unique_ptr<RewardInfo> gotchaItemInStore(MersenneTwister& random, const TeamInfo& teamInfo,
                                              const RewardData* rewardPreset, int32_t totalCount,
                                              Platform platform);

// One catch from the items of the row. The higher the level of a fish, the rarer it is.
std::unique_ptr<RewardInfo> createFishRewardInfo(MersenneTwister& random, const TeamInfo& teamInfo,
                                                 const FishingJobData& jobData,
                                                 const RewardData* rewardPreset);

// Adds what a single entry gives.
void createRewardItem(const TeamInfo& teamInfo, MersenneTwister& random, const RewardItem& rewardItem,
                      RewardInfo& target);

// --- Points ---

// Experience is less for a monster of another level; -1 stands for no monster.
std::unique_ptr<RewardInfo> createPointReward(const TeamInfo& teamInfo, int32_t monLevel,
                                              const BonusInfo& bonusInfo, bool isParty, RewardType type,
                                              int64_t amount);
std::unique_ptr<RewardInfo> createPointReward(const TeamInfo& teamInfo, int32_t monLevel,
                                              const BonusInfo& bonusInfo, RewardType type, int64_t amount);
// A share of what a party member of that level got. The bonus is not used.
std::unique_ptr<RewardInfo> createPartyPointReward(const TeamInfo& teamInfo, int32_t memberLevel,
                                                   RewardType type, int64_t amount,
                                                   const BonusInfo& bonusInfo);

// --- Given things ---

// One item of each type. Types without a row are left out, here and in the next list.
std::unique_ptr<RewardInfo> createRewardInfo(const TeamInfo& teamInfo, std::span<const ItemType> itemTypes);
// The tag names the source of crystals.
std::unique_ptr<RewardInfo> createRewardInfo(const TeamInfo& teamInfo, std::span<const PointDefInfo> points,
                                             std::span<const ItemDefInfo> items, std::string_view rewardTag);
// Null for a type without a row.
std::unique_ptr<RewardInfo> createRewardItem(ItemType itemType, int32_t count, uint8_t strengthen,
                                             uint8_t tier, OptionSlotNum optionSlotNum);
// One that was exchanged for another cannot be exchanged again.
std::unique_ptr<RewardInfo> createPet(std::string_view petId, bool isRebuy);
std::unique_ptr<RewardInfo> createVehicle(std::string_view vehicleId, bool isRebuy);

} // namespace RewardInfoCreator
} // namespace game
