/*
 * Checks the game's central parameters from three sides: what the binary pack carries, what a
 * partial JSON text leaves at its default, and what the lookups for prices, danger and fatigue
 * return at their limits. The lookups run on parameters made in the code, whose lists are changed
 * step by step, so the order of the checks within a test matters. Loading goes through the Data
 * registry, which needs its loader and its text before loadTable is called.
 */
#include "data/parameters/GameParameters.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/loading/JsonLoader.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/PackLosses.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

TEST(GameParameters, ThePackKeepsAllButWhatOnlyTheTextHolds) {
    // The text puts an entry into the lists and maps it names, so that the members of these
    // entries are compared as well.
    const auto lost = packLosses<GameParameters>(R"({
        "expDungeon": {"difficuties": [{}], "tickets": {}}, "weeklyQuestPresents": ["gift"],
        "guildParameters": {"maxMemberNums": [20], "rankingRewards": [{}]},
        "expandInventoryPrices": {"prices": [{}]}, "expandWarehousePrices": {"prices": [{}]},
        "petCombineInfos": [{"boostScrolls": [1]}], "vehicleCombineInfos": [{"boostScrolls": [1]}],
        "castleBattle": {"phasesOfWeek": [{"timeOfWeek": {}}]}, "maxLevelByServerIdx": {"3": 90},
        "licenseChangeCost": {"materialItemTypes": [1]},
        "setDefaultAttackAttrTypePrice": {"materialItemTypes": [1]},
        "worldMapPointPkMark": {"path": "a"}, "worldMapPointNonPkMark": {"path": "b"}})");
    // The names have to match exactly: a new member that is left out of the pack fails here, and
    // so does a listed one that starts to travel.
    EXPECT_THAT(lost,
                UnorderedElementsAre("ArenaDisconnectCoolTime", "JpFundLimit_15Under", "JpFundLimit_19Under",
                                     "VoidedPurchaseCheckPeriod", "fatiguePotionCooltime", "grades_comment",
                                     "recoverMultiply", "battleDuration", "maxGuildExpDungeonMemebers",
                                     "cooltime_ban_contents", "cooltime_ban_join", "cooltime_castlestore",
                                     "cooltime_destroy_contents", "cooltime_destroy_join",
                                     "cooltime_leave_contents", "cooltime_leave_join",
                                     // of parties and friends
                                     "maxPartyNum", "maxPartySleepSeconds", "expBonus",
                                     "autoJoinAllowedLevelDiff", "autoJoinOnlySameChannel",
                                     // of a picture, whose path tells both
                                     "bundle", "assetname"));
}

TEST(GameParameters, AnotherVersionIsRefused) {
    std::vector<uint8_t> bytes = SynchronizerMem::Save(GameParameters());
    SynchronizerMem older(64);
    older.checkVersion(31);
    // The version stands at the front of the pack. Only those bytes are overwritten and the rest
    // stays a valid pack, so the version alone can cause the refusal.
    std::ranges::copy(older.getBuffer(), bytes.begin());
    SynchronizerMem s(bytes);
    EXPECT_THROW(GameParameters().sync(s), CheckVersionErrorException);
}

TEST(GameParameters, WhatTheTextLacksKeepsItsDefault) {
    TestRegistry registry;
    registry.add<Data::JsonLoader<GameParameters>>("GameParameters");
    // Each nested object is given with a single member, to show that defaults are kept member by
    // member inside it and not just at the top.
    registry.write("GameParameters.txt", R"({"dailyQuestCountPerDay": 5, "friend": {"maxFriendNum": 40},
        "guildParameters": {"maxMemberNums": [20]}, "systemMsgConfigs": {"combine": {"PetGrade": "S"}}})");
    Data::loadTable<GameParameters>();

    const GameParameters& parameters = *Data::GetTable<GameParameters>();
    EXPECT_EQ(parameters.dailyQuestCountPerDay, 5);
    EXPECT_EQ(parameters.friend_.maxFriendNum, 40);
    EXPECT_THAT(parameters.friend_.expBonus, ElementsAre(0, 0.1f, 0.2f, 0.3f));
    EXPECT_EQ(parameters.guildParameters.GetMaxMemberNum(1), 20);
    EXPECT_EQ(parameters.guildParameters.createPrice, PriceInfo(RewardType::Gold, 50000));
    EXPECT_EQ(parameters.systemMsgConfigs.combine.PetGrade, GradeType::S);
    EXPECT_EQ(parameters.fatigueState.size(), 4u);
    EXPECT_THAT(parameters.townIds, ElementsAre("camp", "camp2"));
    // There is always a difficulty to choose.
    ASSERT_EQ(parameters.expDungeon.difficuties.size(), 1u);
    EXPECT_EQ(&parameters.expDungeon.getDifficulty(2), &parameters.expDungeon.difficuties[0]);
    EXPECT_EQ(parameters.expDungeon.getDifficulty(2).recommendedBattlePower, 999999);
}

// With 1000 as the first power, a second one up to 10 away on either side is Normal, both ends
// included. More than 10 above is Easy and more than 10 below is Hard.
TEST(GameParameters, DangerLevel) {
    EXPECT_EQ(GameParameters::calcDangerLevel(1000, 1011), DangerLevel::Easy);
    EXPECT_EQ(GameParameters::calcDangerLevel(1000, 1010), DangerLevel::Normal);
    EXPECT_EQ(GameParameters::calcDangerLevel(1000, 990), DangerLevel::Normal);
    EXPECT_EQ(GameParameters::calcDangerLevel(1000, 989), DangerLevel::Hard);
}

TEST(GameParameters, PricesOfResetsAndOfTheNextExpansion) {
    GameParameters parameters;
    EXPECT_FALSE(parameters.isAvailableResetDailyQuest(0));
    // Without a list the price is 0, so isAvailableResetDailyQuest has to be asked first: the
    // price alone does not tell that no reset is to be had.
    EXPECT_EQ(parameters.getDailyQuestResetPrice(7), PriceInfo(RewardType::Crystal, 0));
    parameters.dailyQuestResetPrices = {{RewardType::Gold, 1}, {RewardType::Gold, 2}};
    EXPECT_TRUE(parameters.isAvailableResetDailyQuest(1));
    EXPECT_FALSE(parameters.isAvailableResetDailyQuest(2));
    EXPECT_EQ(parameters.getDailyQuestResetPrice(0).point, 1);
    // A count past the end of the list takes the last price, although such a reset is not
    // available.
    EXPECT_EQ(parameters.getDailyQuestResetPrice(7).point, 2);

    EXPECT_EQ(parameters.getExpandInventoryPrice(0), nullptr);
    auto& prices = parameters.expandInventoryPrices.prices.edit();
    // The size is set before any address is taken, since a later resize could move the entries
    // that the pointers below are compared with.
    prices.resize(4);
    prices[0].inventoryCount = 60;
    prices[1].inventoryCount = 80;
    // The counts are out of order and 70 is there twice. From 60 the next larger count is 70, and
    // the first of the two entries is taken; from 70 it is 80, although that entry stands earlier
    // in the list. From 80 there is nothing larger.
    prices[2].inventoryCount = prices[3].inventoryCount = 70;
    EXPECT_EQ(parameters.getExpandInventoryPrice(60), &prices[2]);
    EXPECT_EQ(parameters.getExpandInventoryPrice(70), &prices[1]);
    EXPECT_EQ(parameters.getExpandInventoryPrice(80), nullptr);
}

TEST(GameParameters, ResetsOfTheSampleGameHaveTheirPrice) {
    const SampleData data;
    EXPECT_EQ(Data::GameParameters()->getDailyQuestResetPrice(1), PriceInfo(RewardType::Topaz, 20));
}

// Levels count from 1, so the state of a level is at the index one below it. The first of the four
// default states reaches up to and including 1350, a fourth of 5400, and a fatigue beyond the last
// state stays at level 4.
TEST(GameParameters, LevelOfFatigue) {
    GameParameters parameters;
    const std::pair<float, int> cases[] = {{0, 1}, {1350, 1}, {1351, 2}, {5400, 4}, {9999, 4}};
    for (const auto& [fatigue, level] : cases) {
        const auto [position, state] = parameters.GetFatigueState(fatigue);
        EXPECT_EQ(position, level) << fatigue;
        EXPECT_EQ(state, &parameters.fatigueState[level - 1]) << fatigue;
    }
    // With a maximum of 0 even a fatigue of 0 is at the last level.
    parameters.fatigueMax = 0;
    EXPECT_EQ(parameters.GetFatigueState(0).first, 4);
    parameters.fatigueState.clear();
    // Without states the pointer is null, so a caller has to check it before use.
    EXPECT_EQ(parameters.GetFatigueState(1).second, nullptr);
}

} // namespace
} // namespace game
