/*
 * Answers questions about the game's constants and passes most of them to a synchronizer. The
 * lookups read lists that loading has filled and change nothing; several return pointers into
 * those lists, which hold only as long as the lists stay as they are. After loading,
 * OnPostLoadData completes the experience dungeon, so that later readers find at least one
 * difficulty there.
 */
#include "data/parameters/GameParameters.h"

#include <algorithm>

#include "core/containers/ContainerExtention.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// The step that leads to the smallest count above the current one.
template <class Price>
const Price* nextStep(const List<Price>& prices, int32_t Price::*count, int32_t current) {
    // Looks at the whole list, so the prices may stand in any order. With counts 70, 60 and 50 and
    // a current size of 50 it first takes 70, then replaces it with 60, and skips 50 because a
    // step must be larger than what is there. Of two steps with the same count the earlier one
    // wins. Null means that no larger step exists.
    const Price* next = nullptr;
    for (const Price& price : prices) {
        if (price.*count > current && (!next || price.*count < next->*count)) next = &price;
    }
    return next;
}

const CombineInfo* findGrade(const std::vector<CombineInfo>& infos, GradeType grade) {
    // Takes the first entry of that grade, so a second one for the same grade has no effect.
    const auto found = std::ranges::find(infos, grade, &CombineInfo::grade);
    return found == infos.end() ? nullptr : &*found;
}

} // namespace

DangerLevel GameParameters::calcDangerLevel(int32_t recommendedBattlePower, int32_t myBattlePower) {
    // Both limits are exclusive: for a recommended 1000, a power from 990 to 1010 is Normal, 1011
    // is Easy and 989 is Hard. VeryEasy and VeryHard are never returned here.
    if (myBattlePower > recommendedBattlePower + 10) return DangerLevel::Easy;
    if (myBattlePower < recommendedBattlePower - 10) return DangerLevel::Hard;
    return DangerLevel::Normal;
}

bool GameParameters::isAvailableResetDailyQuest(int32_t resetCount) const {
    // Each price allows one reset, so with three prices the counts 0, 1 and 2 pass and 3 does not.
    // An empty list allows none. The cast keeps the comparison signed.
    return resetCount < static_cast<int32_t>(dailyQuestResetPrices.size());
}

PriceInfo GameParameters::getDailyQuestResetPrice(int32_t resetCount) const {
    // Gives callers a valid price even without a list. A price of 0 does not mean that a reset is
    // allowed; isAvailableResetDailyQuest decides that.
    if (dailyQuestResetPrices.empty()) return {RewardType::Crystal, 0};
    // resetCount is the index, so 0 gives the price of the first reset. Past the end the last
    // price is repeated, though isAvailableResetDailyQuest already refuses such a count.
    return ContainerExtention::GetClamp(dailyQuestResetPrices, resetCount);
}

const ExpandInventoryPrice* GameParameters::getExpandInventoryPrice(int32_t curMaxInventory) const {
    return nextStep(expandInventoryPrices.prices, &ExpandInventoryPrice::inventoryCount, curMaxInventory);
}

const ExpandWarehousePrice* GameParameters::getExpandWarehousePrice(int32_t curMaxWarehouse) const {
    return nextStep(expandWarehousePrices.prices, &ExpandWarehousePrice::warehouseCount, curMaxWarehouse);
}

std::pair<int32_t, const FatigueState*> GameParameters::GetFatigueState(float teamFatigue) const {
    // Has to come before the search, since an empty vector has no last element to step back to.
    if (fatigueState.empty()) return {0, nullptr};
    // The limits are shares of fatigueMax, so the absolute value is turned into a share first.
    const float ratio = teamFatigue / fatigueMax;
    // The search leaves out the last level and returns it when no earlier one fits, so fatigue
    // above the maximum still has a level and found can always be dereferenced.
    const auto last = fatigueState.end() - 1;
    // The first limit that is not below the share wins, so the limits must ascend. With the
    // defaults 2700 / 5400 = 0.5 passes over 0.25 and stops at 0.5, which is level 2; 6000 gives
    // about 1.11 and ends at level 4.
    const auto found = std::find_if(fatigueState.begin(), last,
                                    [&](const FatigueState& state) { return state.limit >= ratio; });
    return {static_cast<int32_t>(found - fatigueState.begin()) + 1, &*found};
}

const CombineInfo* GameParameters::GetPetCombineInfo(GradeType grade) const {
    return findGrade(petCombineInfos, grade);
}

const CombineInfo* GameParameters::GetVehicleCombineInfo(GradeType grade) const {
    return findGrade(vehicleCombineInfos, grade);
}

void GameParameters::OnPostLoadData(bool) {
    // Runs whatever the source of the data was, as the flag is ignored. Code that reads the list
    // of difficulties directly then finds an entry too, not just callers of getDifficulty.
    expDungeon.addMissingDifficulty();
}

void GameParameters::doSync(ISynchronizer& s) {
    // The version check comes before any field is passed.
    s.checkVersion(32);
    s.sync("expDungeon", expDungeon);
    s.sync("dailyQuestCountPerDay", dailyQuestCountPerDay);
    s.sync("weeklyQuestTotal", weeklyQuestTotal);
    s.sync("weeklyQuestPresents", weeklyQuestPresents);
    s.sync("maxJobLevel", maxJobLevel);
    // The key is spelled differently from the member. The same goes for "friend",
    // "peaceStateRecoverDuration" and "State_Keeper" below, so renaming a member must not change
    // its key along the way.
    s.sync("guiladParameters", guildParameters);
    s.sync("guildRecommendParameters", guildRecommendParameters);
    s.sync("expandInventoryParameters", expandInventoryParameters);
    s.sync("expandInventoryPrices", expandInventoryPrices);
    s.sync("expandWarehouseParameters", expandWarehouseParameters);
    s.sync("expandWarehousePrices", expandWarehousePrices);
    s.sync("friend", friend_);
    s.sync("dungeonMaxMember", dungeonMaxMember);
    s.sync("petCombineInfos", petCombineInfos);
    s.sync("vehicleCombineInfos", vehicleCombineInfos);
    s.sync("castleBattle", castleBattle);
    s.sync("MaxTempInventory", MaxTempInventory);
    s.sync("MaxCraftInventory", MaxCraftInventory);
    s.sync("initialCostumeDays", initialCostumeDays);
    s.sync("guildPvP", guildPvP);
    s.sync("MaxCostumeCount", MaxCostumeCount);
    s.sync("MaxVehicleCount", MaxVehicleCount);
    s.sync("MaxPetCount", MaxPetCount);
    s.sync("exchange", exchange);
    s.sync("resetSkillPrice", resetSkillPrice);
    s.sync("licenseChangeCost", licenseChangeCost);
    s.sync("OneStoreEventLevel", OneStoreEventLevel);
    s.sync("OneStoreEventUrl", OneStoreEventUrl);
    s.sync("Rank", Rank);
    s.sync("peaceStateStartTime", peaceStateStartTime);
    s.sync("peaceStateRecoverDuration", peaceStateRecoverInterval);
    s.sync("peaceBonusHp", peaceBonusHp);
    s.sync("peaceBonusMp", peaceBonusMp);
    s.sync("fatigueMax", fatigueMax);
    // The order of the levels matters, because GetFatigueState takes a level's number from its
    // position.
    s.sync("fatigueState", fatigueState);
    s.sync("contributionCutoffNormal", contributionCutoffNormal);
    s.sync("contributionCutoffBoss", contributionCutoffBoss);
    s.sync("contributionCutoffWorldBoss", contributionCutoffWorldBoss);
    s.sync("contributionCutoffGuildRaid", contributionCutoffGuildRaid);
    s.sync("contributionGlobalField", contributionGlobalField);
    s.sync("MaxSellItemCount", MaxSellItemCount);
    // Item types and grades go through syncenum, unlike the plain numbers and texts around them.
    s.syncenum("CombineBoostItem", CombineBoostItem);
    s.syncenum("InheritBoostItem", InheritBoostItem);
    s.sync("townIds", townIds);
    s.syncenum("ChatWorldItem", ChatWorldItem);
    s.syncenum("ChatGlobalWorldItem", ChatGlobalWorldItem);
    s.sync("ChatWorldCooltime", ChatWorldCooltime);
    s.sync("NormalDungeonCompleteRewardId", NormalDungeonCompleteRewardId);
    s.sync("DefaultChannelCount", DefaultChannelCount);
    s.sync("maxTeamCount", maxTeamCount);
    s.sync("chrDeletableLevel", chrDeletableLevel);
    s.sync("chrDeleteWaitTime", chrDeleteWaitTime);
    s.syncenum("questRewardGrade", questRewardGrade);
    s.sync("monsterExpTableId", monsterExpTableId);
    s.sync("maxLevelByServerIdx", maxLevelByServerIdx);
    s.sync("guildUnionLimitCount", guildUnionLimitCount);
    s.sync("eternalBlessingItemSkillId", eternalBlessingItemSkillId);
    s.sync("infTowerForbidenDuration", infTowerForbidenDuration);
    s.sync("GotchatItemAbilityList", GotchatItemAbilityList);
    s.sync("chaosDungeon", chaosDungeon);
    s.sync("reviveHpRate", reviveHpRate);
    s.sync("reviveMpRate", reviveMpRate);
    s.sync("systemMsgConfigs", systemMsgConfigs);
    s.sync("BuyItemMaxAmount", BuyItemMaxAmount);
    s.sync("setDefaultAttackAttrTypePrice", setDefaultAttackAttrTypePrice);
    s.syncenum("State_Keeper", brekStoneGuardItemType);
    s.sync("worldMapPointPkMark", worldMapPointPkMark);
    s.sync("worldMapPointNonPkMark", worldMapPointNonPkMark);
    s.syncenum("crestJemType", crestJemType);
    s.sync("levelAndgroupIdIntervalToGoRecommendedField", levelAndgroupIdIntervalToGoRecommendedField);
    s.sync("chaosDungeonDefaultDuration", chaosDungeonDefaultDuration);
    s.sync("craftItemRegradeable", craftItemRegradeable);
    s.sync("collectionCheckExactItemType", collectionCheckExactItemType);
    s.sync("globalFieldRewardDurationInDays", globalFieldRewardDurationInDays);
    s.sync("globalFieldDamageLimit", globalFieldDamageLimit);
    s.sync("globalFieldRewardParticipantOnly", globalFieldRewardParticipantOnly);
    s.syncenum("globalFieldTicketItem", globalFieldTicketItem);
    s.sync("storySpeedRate", storySpeedRate);
    s.sync("fieldBossRewardCN", fieldBossRewardCN);
}

} // namespace game
