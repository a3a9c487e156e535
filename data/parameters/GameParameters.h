#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/containers/Dictionary.h"
#include "data/framework/KeyValueTable.h"
#include "data/items/ItemBuffOpInfo.h"
#include "data/parameters/CastleBattleParameters.h"
#include "data/parameters/ChaosDungeonParameters.h"
#include "data/parameters/CombineInfo.h"
#include "data/parameters/DangerLevel.h"
#include "data/parameters/ExchangeParameters.h"
#include "data/parameters/ExpDungeonParameters.h"
#include "data/parameters/ExpandInventoryParameters.h"
#include "data/parameters/ExpandWarehouseParameters.h"
#include "data/parameters/FatigueState.h"
#include "data/parameters/FieldBossRewardCN.h"
#include "data/parameters/FriendParameters.h"
#include "data/parameters/GuildParameters.h"
#include "data/parameters/GuildPvPParameters.h"
#include "data/parameters/GuildRecommendParameters.h"
#include "data/parameters/PartyParameters.h"
#include "data/parameters/RankParameters.h"
#include "data/parameters/SystemMsgConfigs.h"
#include "data/store/StorePriceInfo.h"

namespace game {

// The constants of the whole game, for servers and clients. Times are in seconds. What doSync leaves out
// comes from the JSON text only, never from the table pack.
class GameParameters : public KeyValueTable {
public:
    ExpDungeonParameters expDungeon;

    int32_t dailyQuestCountPerDay = 10;
    std::vector<PriceInfo> dailyQuestResetPrices; // for the first reset of a day, the second and so on
    int32_t weeklyQuestTotal = 70;
    std::vector<std::string> weeklyQuestPresents;
    int32_t maxJobLevel = 30;

    GuildParameters guildParameters;
    GuildRecommendParameters guildRecommendParameters;
    ExpandInventoryParameters expandInventoryParameters;
    ExpandInventoryPrices expandInventoryPrices;
    ExpandWarehouseParameters expandWarehouseParameters;
    ExpandWarehousePrices expandWarehousePrices;
    FriendParameters friend_;
    PartyParameters party;
    int32_t dungeonMaxMember = 4;
    std::vector<CombineInfo> petCombineInfos;
    std::vector<CombineInfo> vehicleCombineInfos;
    CastleBattleParameters castleBattle;
    GuildPvPParameters guildPvP;

    // How much a character can own.
    int32_t MaxTempInventory = 50;
    int32_t MaxCraftInventory = 150;
    int32_t initialCostumeDays = 30;
    int32_t MaxCostumeCount = 1000;
    int32_t MaxVehicleCount = 30;
    int32_t MaxPetCount = 30;

    ExchangeParameters exchange;
    int32_t OneStoreEventLevel = 10;
    std::string OneStoreEventUrl = "https://m.onestore.co.kr";
    RankParameters Rank;
    FieldBossRewardCN fieldBossRewardCN;

    float peaceStateStartTime = 10;
    float peaceStateRecoverInterval = 5;
    float peaceBonusHp = 1;
    float peaceBonusMp = 1;
    float recoverMultiply = 0.04f;

    float fatigueMax = 5400;
    float fatiguePotionCooltime = 60;
    std::vector<FatigueState> fatigueState = {
        {0.25f, 1.5f, 1}, {0.5f, 1.2f, 0.7f}, {0.75f, 1.1f, 0.3f}, {1, 1, 0.1f}}; // from rested to tired
    int32_t eternalBlessingItemSkillId = 100152;                                  // its use is announced

    // The share in a fight from which on it counts.
    float contributionCutoffNormal = 0.2f;
    float contributionCutoffBoss = 0.03f;
    float contributionCutoffWorldBoss = 0.01f;
    float contributionCutoffGuildRaid = 0;
    float contributionGlobalField = 0;

    int32_t BuyItemMaxAmount = 100000;
    uint32_t ArenaDisconnectCoolTime = 900;
    uint32_t VoidedPurchaseCheckPeriod = 600;
    StorePriceInfo resetSkillPrice = {RewardType::Material, {ItemType{5604}}, 1}; // Ticket_ResetSkillpoints
    StorePriceInfo licenseChangeCost = {RewardType::Topaz, {}, 1000}; // of another photo on the license card
    int32_t MaxSellItemCount = 20;              // kinds of items in one sale to the shop
    ItemType CombineBoostItem = ItemType{7816}; // Pray_MoreTime_1
    ItemType InheritBoostItem = ItemType{7816};
    std::string grades_comment = "c,b,a,s,rs from top to bottom"; // for whoever edits the JSON text
    // What items with the gotcha flag give beside their own buffs.
    std::vector<ItemBuffOpInfo> GotchatItemAbilityList = {
        {MonsterAbilityType::ExpBonus, Amount::Point(0.25f), std::vector<Amount>()}};
    std::vector<std::string> townIds = {"camp", "camp2"}; // fields to which a character can return

    // Chat to all players needs one of these items.
    ItemType ChatGlobalWorldItem = ItemType{7911}; // ChatWorldSpeaker
    ItemType ChatWorldItem = ItemType{7911};
    float ChatWorldCooltime = 10;

    std::string NormalDungeonCompleteRewardId;
    int32_t DefaultChannelCount = 3;
    int32_t maxTeamCount = 4;           // characters of one account
    int32_t chrDeleteWaitTime = 604800; // before a character is gone
    int32_t chrDeletableLevel = 70;     // from which on it can be deleted
    GradeType questRewardGrade = GradeType::B;
    std::string monsterExpTableId = "monsterV2";      // the experience curve in LevelTable
    Dictionary<int32_t, int32_t> maxLevelByServerIdx; // where a game server ends before that curve
    int32_t guildUnionLimitCount = 3;
    int32_t infTowerForbidenDuration = 600; // closed before the weekly reset
    float reviveHpRate = 0.5f;
    float reviveMpRate = 0.5f;
    ChaosDungeonParameters chaosDungeon;
    SystemMsgConfigs systemMsgConfigs;
    StorePriceInfo setDefaultAttackAttrTypePrice = {RewardType::Gold, {}, 10000};
    ItemType brekStoneGuardItemType = ItemType{6804}; // State_Keeper
    TexturePath worldMapPointPkMark;
    TexturePath worldMapPointNonPkMark;
    ItemType crestJemType = ItemType{21246}; // CrestJewel_01
    // The recommended field is offered to a fallen hero whose level is so far from the highest field group
    // that it reached.
    int32_t levelAndgroupIdIntervalToGoRecommendedField = 15;
    int32_t chaosDungeonDefaultDuration = 1800;
    bool craftItemRegradeable = false;
    bool collectionCheckExactItemType = false; // otherwise collections also take other grades of an item
    float storySpeedRate = 1;                  // multiplies the pauses of story dialogues
    int32_t globalFieldRewardDurationInDays = 7;
    float globalFieldDamageLimit = 1000000;
    bool globalFieldRewardParticipantOnly = false;
    ItemType globalFieldTicketItem = ItemType::None;
    int32_t JpFundLimit_15Under = 5000;
    int32_t JpFundLimit_19Under = 20000;

    JSON_MEMBERS(expDungeon, dailyQuestCountPerDay, dailyQuestResetPrices, weeklyQuestTotal,
                 weeklyQuestPresents, maxJobLevel, guildParameters, guildRecommendParameters,
                 expandInventoryParameters, expandInventoryPrices, expandWarehouseParameters,
                 expandWarehousePrices, friend_, party, dungeonMaxMember, petCombineInfos,
                 vehicleCombineInfos, castleBattle, guildPvP, MaxTempInventory, MaxCraftInventory,
                 initialCostumeDays, MaxCostumeCount, MaxVehicleCount, MaxPetCount, exchange,
                 OneStoreEventLevel, OneStoreEventUrl, Rank, fieldBossRewardCN, peaceStateStartTime,
                 peaceStateRecoverInterval, peaceBonusHp, peaceBonusMp, recoverMultiply, fatigueMax,
                 fatiguePotionCooltime, fatigueState, eternalBlessingItemSkillId, contributionCutoffNormal,
                 contributionCutoffBoss, contributionCutoffWorldBoss, contributionCutoffGuildRaid,
                 contributionGlobalField, BuyItemMaxAmount, ArenaDisconnectCoolTime,
                 VoidedPurchaseCheckPeriod, resetSkillPrice, licenseChangeCost, MaxSellItemCount,
                 CombineBoostItem, InheritBoostItem, grades_comment, GotchatItemAbilityList, townIds,
                 ChatGlobalWorldItem, ChatWorldItem, ChatWorldCooltime, NormalDungeonCompleteRewardId,
                 DefaultChannelCount, maxTeamCount, chrDeleteWaitTime, chrDeletableLevel, questRewardGrade,
                 monsterExpTableId, maxLevelByServerIdx, guildUnionLimitCount, infTowerForbidenDuration,
                 reviveHpRate, reviveMpRate, chaosDungeon, systemMsgConfigs, setDefaultAttackAttrTypePrice,
                 brekStoneGuardItemType, worldMapPointPkMark, worldMapPointNonPkMark, crestJemType,
                 levelAndgroupIdIntervalToGoRecommendedField, chaosDungeonDefaultDuration,
                 craftItemRegradeable, collectionCheckExactItemType, storySpeedRate,
                 globalFieldRewardDurationInDays, globalFieldDamageLimit, globalFieldRewardParticipantOnly,
                 globalFieldTicketItem, JpFundLimit_15Under, JpFundLimit_19Under)

    // Within 10 of the recommended battle power a dungeon is normal.
    static DangerLevel calcDangerLevel(int32_t recommendedBattlePower, int32_t myBattlePower);

    // resetCount is how often the character has reset its daily quests today.
    bool isAvailableResetDailyQuest(int32_t resetCount) const;
    PriceInfo getDailyQuestResetPrice(int32_t resetCount) const;

    int32_t getInventoryBaseSize() const { return expandInventoryParameters.baseInventorySize; }
    int32_t getExpandInventoryMaxCount() const { return expandInventoryParameters.maxInventory; }
    const std::string& getExpandInventoryStoreItem() const { return expandInventoryParameters.expandStoreId; }
    // The next step above that many places, or null.
    const ExpandInventoryPrice* getExpandInventoryPrice(int32_t curMaxInventory) const;

    int32_t getWarehouseBaseSize() const { return expandWarehouseParameters.baseWarehouseSize; }
    int32_t getExpandWarehouseMaxCount() const { return expandWarehouseParameters.maxWarehouse; }
    const std::string& getExpandWarehouseStoreItem() const { return expandWarehouseParameters.expandStoreId; }
    const ExpandWarehousePrice* getExpandWarehousePrice(int32_t curMaxWarehouse) const;

    // The level of a character's fatigue, counted from 1, and what it means; 0 and null without levels.
    std::pair<int32_t, const FatigueState*> GetFatigueState(float teamFatigue) const;

    // Null for a grade that does not combine.
    const CombineInfo* GetPetCombineInfo(GradeType grade) const;
    const CombineInfo* GetVehicleCombineInfo(GradeType grade) const;

    void OnPostLoadData(bool loadFromTable) override;

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
