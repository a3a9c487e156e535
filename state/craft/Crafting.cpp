/*
 * Works out what a recipe asks of a team, and draws what comes of following it. The static checks
 * total the materials, limit how often the recipe can be followed and compare job levels. draw
 * rolls for each piece, and addOne turns each success into an item or a drawn reward, gathered in
 * one RewardInfo. The team is only read throughout, so nothing here takes the price or the
 * materials.
 */
#include "state/craft/Crafting.h"

#include <algorithm>

#include "core/containers/RandomPicks.h"
#include "core/random/MersenneTwister.h"
#include "data/abilities/AbilityCalcParameter.h"
#include "data/craft/CraftGradeProbJobTable.h"
#include "data/craft/CraftGradeProbTable.h"
#include "data/craft/CraftTable.h"
#include "data/craft/ItemCraftProbMultiTable.h"
#include "data/framework/Data.h"
#include "data/growth/ItemTierTable.h"
#include "data/items/ItemData.h"
#include "data/rewards/RewardTable.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"
#include "state/rewards/RewardInfoHelper.h"

namespace game {

// Entries of one type add up: counts of 3 and 2 for 4 times come to 20. A count below 0 adds
// nothing.
Crafting::Needed Crafting::needed(const std::vector<CraftMaterial>& materials, int64_t times) {
    Needed sum;
    for (const CraftMaterial& each : materials) sum[each.type] += std::max(each.count, 0) * times;
    return sum;
}

bool Crafting::has(const TeamInfo& team, const Needed& needed) {
    // An empty list passes, as there is nothing to fall short of.
    return std::ranges::all_of(needed, [&](const auto& each) {
        return team.inventory.countMaterial(static_cast<int32_t>(each.first)) >= each.second;
    });
}

int32_t Crafting::possibleCount(const TeamInfo& team, const CraftData& recipe, int32_t mostEquips) {
    const ItemData* const made = Data::GetItemData(recipe.id);
    // Without this the loop below would have nothing to lower the limit by, and the full number
    // would come out.
    if (recipe.materials.empty()) return 0;
    int64_t count = made && made->isEquip() ? std::min(mostAtOnce, mostEquips) : mostAtOnce;
    // The list is totalled first, so that a type named twice doesn't use the same stock twice. The
    // division drops the rest: 17 in the bag at 5 each allow 3. Types that need 0 are passed over,
    // which also keeps 0 from being a divisor.
    for (const auto& [type, number] : needed(recipe.materials)) {
        if (number > 0)
            count = std::min(count, team.inventory.countMaterial(static_cast<int32_t>(type)) / number);
    }
    return static_cast<int32_t>(count);
}

bool Crafting::isSkilled(const TeamInfo& team, const CraftData& recipe) {
    return recipe.job == JobType::Event || team.team.GetJobLevel(recipe.job) >= recipe.reqJobLevel;
}

int64_t Crafting::price() const {
    // Widened before multiplying, as a price of 3000000 for 1000 pieces is more than 32 bits hold.
    return int64_t{recipe.price} * count;
}

bool Crafting::hasRoom(const TeamInfo& team) const {
    const ItemData* const made = Data::GetItemData(recipe.id);
    // What stacks is asked for as 1, however many are made; other things need room for each piece.
    return made && team.hasEmptyInventory(*made, made->isStackable() ? 1 : count);
}

// --- How it goes ---

Crafting::Made Crafting::draw(MersenneTwister& random, const TeamInfo& team, bool callsGroup) const {
    Made made{std::make_unique<RewardInfo>()};
    const float chance = AbilityCalcParameter::calcCraftProbability(recipe.prob);
    for (int32_t i = 0; i < count; ++i) {
        if (!random.hits(chance)) continue;
        ++made.succeeded;
        addOne(*made.reward, random, team, callsGroup);
    }
    RewardInfoHelper::renewExp(*made.reward, team); // each piece alone began at what the character has
    return made;
}

void Crafting::addOne(RewardInfo& reward, MersenneTwister& random, const TeamInfo& team,
                      bool callsGroup) const {
    const CraftData* made = &recipe;
    const auto* const group = Data::LoadedTable<CraftTable>().GetListByGroup(recipe.craftCallGroup);
    // callsGroup comes first, so the chance isn't rolled when the group is certain.
    if (group && (callsGroup || random.hits(recipe.getProb()))) {
        made = ContainerExtention::Pick(*group, random);
    }
    // A reward id goes before the item: the item's grade, tier and slots are then not drawn.
    if (!made->rewardId.empty()) {
        const RewardData* const row = Data::RewardTable()->Get(made->rewardId);
        const auto drawn =
            RewardInfoCreator::createRewardInfo(random, team, -1, RewardInfoCreator::BonusInfo::Null, row, 0);
        return reward.Merge(drawn.get());
    }
    const ItemData* item = Data::GetItemData(made->id);
    if (!item) return;
    // What is no equipment keeps these values.
    uint8_t tier = 0;
    auto slots = OptionSlotNum::Num1;
    if (item->isEquip()) {
        // From here on made may be the group's pick, so its job counts and not that of the recipe.
        // A hot time is added to 1: 0.5 makes the rate one and a half times as high, 0 leaves it.
        const int32_t level = team.team.GetJobLevel(made->job);
        const float luck = Data::LoadedTable<ItemCraftProbMultiTable>().GetMultiRate(level) *
                           (1 + hotTimes.of(HotTimeType::CraftTier));
        const float slotLuck = Data::LoadedTable<CraftGradeProbJobTable>().GetProbMultiple(level) *
                               (1 + hotTimes.of(HotTimeType::CraftSocket));
        item = item->PickSubGrade("craft", random, 1 + hotTimes.of(HotTimeType::CraftGrade));
        tier = Data::ItemTierTable()->Craft(level, random, luck);
        slots = Data::LoadedTable<CraftGradeProbTable>().GetRandomOptionSlotNum(
            random, made->optionSlotNumProbType, slotLuck);
    }
    RewardInfoHelper::doAddItem(reward, *item, 1, 0, tier, 0, slots, {}, made->flags.get(), made->flagProb);
}

} // namespace game
