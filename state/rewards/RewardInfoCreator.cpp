/*
 * Builds rewards from preset rows, from lists of points and items, or from a single good. For a
 * row, points other than experience go into the reward at once, while experience is summed up and
 * handed to addExpReward at the end; items are picked from the row as well. Nearly all functions
 * return a new reward that the caller owns, and one adds to a reward it is given. Null and an
 * empty reward are different results, and which one comes back when there is nothing to give
 * depends on the function.
 */
#include "state/rewards/RewardInfoCreator.h"

#include <algorithm>
#include <cmath>

#include "core/math/MathHelper.h"
#include "core/random/MersenneTwister.h"
#include "data/abilities/AbilityCalcParameter.h"
#include "data/craft/FishingJobTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/items/options/OptionSlotNum.h"
#include "data/rewards/RewardData.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoHelper.h"
#include "state/rewards/RewardInfoUtil.h"

namespace game {

using namespace RewardInfoHelper;

namespace {

using RewardInfoCreator::BonusInfo;

// What addExpReward takes.
struct ExpSum {
    // Both fields add up over the rows of one reward, so that addExpReward runs once, on the
    // totals.
    int64_t exp = 0;
    float rate = 0;
};

// Draws once from a row. A level rate below 1 leaves less gold and smaller chances.
void addDraw(RewardInfo& target, const RaceType& race, MersenneTwister& random, const BonusInfo& bonusInfo,
             const RewardData& preset, float levelRate, ExpSum& sum) {
    // Points and items draw from the same generator, so swapping the two steps would change what a
    // given seed yields.
    addRewardPoints(target, random, bonusInfo, preset, levelRate, sum.exp, sum.rate);
    // The bonus comes on top of the normal chance: a bonus of 0.2 at a level rate of 0.5 gives
    // (0.2 + 1) * 0.5 = 0.6.
    const float dropRate = (bonusInfo.itemDropBonus + 1) * levelRate;
    pickRewardItemsFromPreset(target, race, random, preset, 1, 0, RewardPickType::EachProb, dropRate, {});
}

std::unique_ptr<RewardInfo> createKillReward(MersenneTwister& random, const TeamInfo& teamInfo,
                                             int32_t monLevel, const BonusInfo& bonusInfo,
                                             std::span<const RewardData* const> presets, float levelRate,
                                             int64_t bonusExp) {
    auto reward = std::make_unique<RewardInfo>();
    // The sum starts with the bonus, so it counts even when every row is null or locked.
    ExpSum sum{.exp = bonusExp};
    for (const RewardData* preset : presets) {
        if (!preset || preset->IsContentLocked()) continue;
        addDraw(*reward, teamInfo.raceType(), random, bonusInfo, *preset, levelRate, sum);
    }
    // Comes after the loop because it needs the sums of all rows.
    addExpReward(*reward, teamInfo, monLevel, bonusInfo, false, sum.exp, sum.rate);
    return reward;
}

// How often a fish is caught, against the others of its row.
float fishWeight(const FishingJobData& jobData, const ItemData& fish) {
    // The weight falls with the logarithm of this product: up to 1 the weight is 1, at 5 it is
    // about 0.3, and from 10 on it is the floor of 1e-7, which leaves such a fish a tiny chance.
    // With positive factors, a fish of a higher level never weighs more than a lower one of the
    // same job.
    const float rarity = jobData.constVal * static_cast<float>(fish.level) * jobData.fishSelect;
    return MathHelper::Clamp(static_cast<float>(1 - std::log10(double{rarity})), 1e-7f, 1.0f);
}

// The entry whose fish bites, or null for a row without fish.
const RewardItem* pickFish(MersenneTwister& random, const FishingJobData& jobData, const RewardData& preset) {
    std::vector<std::pair<const RewardItem*, float>> reached; // with the sum of the weights up to it
    float sum = 0;
    for (const RewardItem& item : preset.items) {
        const ItemData* const fish = item.itemData();
        // Weights of 1, 0.3 and 0.2 are stored as 1, 1.3 and 1.5. A random number of 0.8 then
        // gives a pick of 1.2, and the second fish is caught. Entries without item data are passed
        // over, and the prob of an entry plays no part.
        if (fish) reached.emplace_back(&item, sum += fishWeight(jobData, *fish));
    }
    const float pick = sum * random.NextFloat();
    const auto caught = std::ranges::find_if(reached, [&](const auto& fish) { return fish.second >= pick; });
    // The last stored sum equals the total, so a random number from 0 to 1 finds a fish whenever
    // there is one.
    return caught == reached.end() ? nullptr : caught->first;
}

} // namespace

std::unique_ptr<RewardInfo> RewardInfoCreator::createRewardInfo(
    MersenneTwister& random, const TeamInfo& teamInfo, int32_t monLevel, const BonusInfo& bonusInfo,
    std::span<const RewardData* const> rewardPresets, int64_t bonusExp) {
    // Where the level difference leaves no experience, the level rate is halved, and with it the
    // drop chances.
    const bool earnsExp = AbilityCalcParameter::calcExpRateByLevel(teamInfo.level(), monLevel) != 0;
    return createKillReward(random, teamInfo, monLevel, bonusInfo, rewardPresets, earnsExp ? 1 : 0.5f,
                            bonusExp);
}

std::unique_ptr<RewardInfo> RewardInfoCreator::createRewardInfo(MersenneTwister& random,
                                                                const TeamInfo& teamInfo, int32_t monLevel,
                                                                const BonusInfo& bonusInfo,
                                                                const RewardData* rewardPreset,
                                                                int64_t bonusExp) {
    // A missing or locked row gives null here, and the bonus experience is lost with it. The
    // overload for several rows skips such a row and still returns a reward.
    if (!rewardPreset || rewardPreset->IsContentLocked()) return nullptr;
    // The span covers just the pointer parameter, which lives until the call returns. A level rate
    // of 1 means that the monster's level does not lower the drops.
    return createKillReward(random, teamInfo, monLevel, bonusInfo, {&rewardPreset, 1}, 1, bonusExp);
}

std::unique_ptr<RewardInfo> RewardInfoCreator::createRewardInfoNoTeam(MersenneTwister& random,
                                                                      int32_t monLevel,
                                                                      const BonusInfo& bonusInfo,
                                                                      const RewardData* rewardPreset,
                                                                      int64_t bonusExp) {
    // The lock has to be checked here, because the overload called below skips only null rows.
    if (!rewardPreset || rewardPreset->IsContentLocked()) return nullptr;
    return createRewardInfoNoTeam(random, monLevel, bonusInfo, {&rewardPreset, 1}, bonusExp);
}

std::unique_ptr<RewardInfo> RewardInfoCreator::createRewardInfoNoTeam(
    MersenneTwister& random, int32_t, const BonusInfo& bonusInfo,
    std::span<const RewardData* const> rewardPresets, int64_t) {
    // No rows give null, but a list that holds only null rows gives an empty reward.
    if (rewardPresets.empty()) return nullptr;
    auto reward = std::make_unique<RewardInfo>();
    // Without a character there is nobody to gain experience, so what the rows yield of it is
    // collected here and dropped. The monster level and the bonus experience have no effect for
    // the same reason.
    ExpSum unused;
    for (const RewardData* preset : rewardPresets) {
        if (preset) addDraw(*reward, RaceType::None, random, bonusInfo, *preset, 1, unused);
    }
    return reward;
}

std::unique_ptr<RewardInfo> RewardInfoCreator::gotchaItemInStore(MersenneTwister& random,
                                                                 const TeamInfo& teamInfo,
                                                                 const RewardData* rewardPreset,
                                                                 int32_t totalCount, Platform platform) {
    if (!rewardPreset || rewardPreset->IsContentLocked()) return nullptr;
    auto reward = std::make_unique<RewardInfo>();
    ExpSum sum;
    // The points are handled here and not through addDraw, so that the id of the row and the
    // platform can go along with each amount. Experience is held back for the single call after
    // the loop.
    for (const RewardPoint& point : rewardPreset->points) {
        const int64_t amount = point.getValue(random);
        if (point.type == RewardType::Exp) {
            sum.exp += amount;
            sum.rate += point.rate;
        } else {
            addPointOrCrystal(*reward, BonusInfo::Null, point.type, amount, rewardPreset->id, platform);
        }
    }
    addExpReward(*reward, teamInfo, -1, BonusInfo::Null, false, sum.exp, sum.rate);
    // totalCount goes only into the picking of items; the points above were given once, whatever
    // the count.
    pickRewardItemsFromPreset(*reward, teamInfo.raceType(), random, *rewardPreset, totalCount, 0,
                              RewardPickType::PickEach, 1, {});
    // A purchase that yields nothing ends as null. The move is needed because the conditional
    // would otherwise copy the unique_ptr, which does not compile.
    return RewardInfoUtil::IsEmpty(reward.get(), RewardFlag::All) ? nullptr : std::move(reward);
}

std::unique_ptr<RewardInfo> RewardInfoCreator::createFishRewardInfo(MersenneTwister& random, const TeamInfo&,
                                                                    const FishingJobData& jobData,
                                                                    const RewardData* rewardPreset) {
    if (!rewardPreset || rewardPreset->IsContentLocked()) return nullptr;
    auto reward = std::make_unique<RewardInfo>();
    // A row without fish leaves the reward empty, while a missing or locked row gave null above.
    if (const RewardItem* const caught = pickFish(random, jobData, *rewardPreset)) {
        // pickFish returns only entries that have item data, so this can be dereferenced.
        const ItemData& fish = *caught->itemData();
        // The + 1 lets max itself come up, and a result below 1 still gives one fish.
        const int32_t count = std::max(random.Next(caught->min, caught->max + 1), 1);
        const auto [strengthen, optionSlotNum] = caught->GetStrengthenAndOptionSlotNum(random, fish.grade);
        doAddItem(*reward, fish, count, strengthen, 0, caught->period, optionSlotNum, {}, caught->flags,
                  caught->flagProb);
    }
    return reward;
}

void RewardInfoCreator::createRewardItem(const TeamInfo& teamInfo, MersenneTwister& random,
                                         const RewardItem& rewardItem, RewardInfo& target) {
    // Adds to what the target already holds. There is no bonus parameter, so the character's
    // bonuses do not change the chances.
    addRewardItem(target, teamInfo.raceType(), random, rewardItem, 0, 1, {}, RewardPickType::EachProb, 1);
}

std::unique_ptr<RewardInfo> RewardInfoCreator::createPointReward(const TeamInfo& teamInfo, int32_t monLevel,
                                                                 const BonusInfo& bonusInfo, bool isParty,
                                                                 RewardType type, int64_t amount) {
    auto reward = std::make_unique<RewardInfo>();
    // An amount of 0 or less, or no type, gives an empty reward and not null.
    if (type == RewardType::None || amount < 1) return reward;
    // Experience goes its own way, because it takes the levels of the character and the monster
    // into account.
    if (type == RewardType::Exp) {
        addExpReward(*reward, teamInfo, monLevel, bonusInfo, isParty, amount, 0);
    } else {
        addPointOrCrystal(*reward, bonusInfo, type, amount, "CreatePointReward");
    }
    return reward;
}

std::unique_ptr<RewardInfo> RewardInfoCreator::createPointReward(const TeamInfo& teamInfo, int32_t monLevel,
                                                                 const BonusInfo& bonusInfo, RewardType type,
                                                                 int64_t amount) {
    return createPointReward(teamInfo, monLevel, bonusInfo, false, type, amount);
}

std::unique_ptr<RewardInfo> RewardInfoCreator::createPartyPointReward(const TeamInfo& teamInfo,
                                                                      int32_t memberLevel, RewardType type,
                                                                      int64_t amount, const BonusInfo&) {
    // The bonus that the caller passes is not applied: a party share is worked out with
    // BonusInfo::Null.
    return createPointReward(teamInfo, memberLevel, BonusInfo::Null, true, type, amount);
}

std::unique_ptr<RewardInfo> RewardInfoCreator::createRewardInfo(const TeamInfo&,
                                                                std::span<const ItemType> itemTypes) {
    auto reward = std::make_unique<RewardInfo>();
    // A type that is listed twice is added twice, one piece each time.
    for (const ItemType itemType : itemTypes) doAddItem(*reward, itemType, 1);
    return reward;
}

std::unique_ptr<RewardInfo> RewardInfoCreator::createRewardInfo(const TeamInfo&,
                                                                std::span<const PointDefInfo> points,
                                                                std::span<const ItemDefInfo> items,
                                                                std::string_view rewardTag) {
    auto reward = std::make_unique<RewardInfo>();
    for (const auto& [type, count] : points) {
        addPointOrCrystal(*reward, BonusInfo::Null, type, count, rewardTag);
    }
    for (const auto& [type, count] : items) doAddItem(*reward, type, count);
    return reward;
}

std::unique_ptr<RewardInfo> RewardInfoCreator::createRewardItem(ItemType itemType, int32_t count,
                                                                uint8_t strengthen, uint8_t tier,
                                                                OptionSlotNum optionSlotNum) {
    const ItemData* const data = Data::GetItemData(itemType);
    // An unknown item type gives null, as doAddItem needs the data row here.
    if (!data) return nullptr;
    auto reward = std::make_unique<RewardInfo>();
    doAddItem(*reward, *data, count, strengthen, tier, 0, optionSlotNum, {}, {}, 0);
    return reward;
}

std::unique_ptr<RewardInfo> RewardInfoCreator::createPet(std::string_view petId, bool isRebuy) {
    auto reward = std::make_unique<RewardInfo>();
    doAddPet(*reward, petId, 0);
    // The reward is new, so the pet just added is at index 0. This relies on doAddPet having added
    // one for the id.
    if (isRebuy) reward->pets[0]->SetRebought();
    return reward;
}

std::unique_ptr<RewardInfo> RewardInfoCreator::createVehicle(std::string_view vehicleId, bool isRebuy) {
    auto reward = std::make_unique<RewardInfo>();
    doAddVehicle(*reward, vehicleId, 0);
    // As with pets, the mark goes on the first vehicle, so doAddVehicle must have added one.
    if (isRebuy) reward->vehicles[0]->SetRebought();
    return reward;
}

} // namespace game
