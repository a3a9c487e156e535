/*
 * Checks the small builders of display text for pets, achievements, killers, servers and service
 * events. The fixture loads the sample tables and texts, and the tests compare whole strings,
 * markup and line breaks included. Where the wording would hide which text was used, a test first
 * sets texts of its own.
 */
#include <gtest/gtest.h>

#include "client/texts/AchievementDescTool.h"
#include "client/texts/ChaoDescTool.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/ServiceEventDescTool.h"
#include "client/texts/SystemDescTool.h"
#include "core/text/Nationality.h"
#include "data/quests/AchievementTaskType.h"
#include "records/events/ServiceEventDataSchema.h"
#include "records/events/ServiceEventScheduleSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

// Members are built from top to bottom and destroyed the other way round, so the engine is there
// before the tables and texts and outlasts them.
struct DescToolsTest : testing::Test {
    TestEngine engine;
    SampleData data;
    TestTexts texts;
};

TEST_F(DescToolsTest, PetsHaveTheirOwnersName) {
    PetSchema pet(1, 1, "Owl");
    EXPECT_EQ(PetDescTool::buildFullName(pet, ""), "<size=18>Owl</size>");
    EXPECT_EQ(PetDescTool::buildFullName(pet, "Annika"), "Annika's pet\n<size=18>Owl</size>");
    // A name given by the player takes the place of the whole first line, so the owner is no
    // longer mentioned.
    pet.customName = "Hoot";
    EXPECT_EQ(PetDescTool::buildFullName(pet, "Annika"), "Hoot\n<size=18>Owl</size>");

    const auto owl = std::make_shared<MonsterInfo>();
    owl->raceType = RaceType::create("Owl");
    owl->level = 1;
    EXPECT_EQ(
        PetDescTool::buildDesc(owl),
        "While you fight, it gives you <color=#CC6600>3%</color> of your health back again and again.\n");
    // Without a race there is nothing to describe, and the result is empty.
    EXPECT_EQ(PetDescTool::buildDesc(std::make_shared<MonsterInfo>()), "");
}

TEST_F(DescToolsTest, AchievementsNameTheirTarget) {
    // Each text is its own key, so the expected strings below show which key was looked up.
    for (const char* key : {"killmonster", "itemget", "collectionpet", "arenawin"})
        texts.set("achievementtargetname", key, key);
    // A target stands in brackets under its display name, so IronOre becomes "Iron ore". An empty
    // target leaves no empty brackets, and ArenaWin ignores the one it is given.
    const std::tuple<AchievementTaskType, const char*, const char*> cases[] = {
        {AchievementTaskType::KillMonster, "Wolf", "killmonster(Wolf)"},
        {AchievementTaskType::ItemGet, "IronOre", "itemget(Iron ore)"},
        {AchievementTaskType::ItemGet, "", "itemget"},
        {AchievementTaskType::CollectionPetObtain, "", "collectionpet"},
        {AchievementTaskType::ArenaWin, "Wolf", "arenawin"},
    };
    for (const auto& [type, target, text] : cases)
        EXPECT_EQ(AchievementDescTool::getTargetString(type, target), text);
}

TEST_F(DescToolsTest, KillersAreKnownByTheirColour) {
    EXPECT_EQ(ChaoDescTool::GetCalcChaoNickName(ChaoGrade::None), "");
    EXPECT_EQ(ChaoDescTool::GetCalcChaoNickName(ChaoGrade::Step_3), "Killer");
    EXPECT_EQ(ChaoDescTool::GetCalcChaoNickName(0), "");
    EXPECT_EQ(ChaoDescTool::ConvertTextToColorText("Annika", ChaoGrade::None, false, "ffffff"),
              "<color=#ffffff>Annika</color>");
    EXPECT_EQ(ChaoDescTool::ConvertTextToColorText("Annika", ChaoGrade::Step_1, true, "ffffff"), "Annika");
}

TEST_F(DescToolsTest, ServersAndRegionsHaveNames) {
    EXPECT_EQ(SystemDescTool::BuildServerName(1), "Northwind");
    // A number that belongs to no server gives the prompt instead of a name.
    EXPECT_EQ(SystemDescTool::BuildServerName(77), "Choose a server");
    texts.set("addresses_korean", "1", "Seoul");
    EXPECT_EQ(SystemDescTool::GetAddress("korean", "1"), "Seoul");
    EXPECT_EQ(SystemDescTool::GetAddressList(Nationality::Korean).size(), 8u);
    EXPECT_TRUE(SystemDescTool::GetAddressList(Nationality::Nepal).empty());
}

TEST_F(DescToolsTest, BonusesAreFactors) {
    // Bonuses are percentages. Below 100 they become a fraction with a whole divisor: 100 / 30 is
    // 3.33, hence 1/3. Above 100 they keep one decimal that is not rounded up, so 125 gives 1.2.
    const std::pair<int32_t, const char*> cases[] = {{50, "1/2"},  {30, "1/3"},  {100, "1"},
                                                     {150, "1.5"}, {125, "1.2"}, {105, "1.0"}};
    for (const auto& [bonus, text] : cases) EXPECT_EQ(ServiceEventDescTool::BonusValueToString(bonus), text);

    ServiceEventScheduleSchema event;
    // An event that has no data yet gives an empty text.
    EXPECT_EQ(ServiceEventDescTool::BuildStageBonusText(event, ", "), "");
    event.data = std::make_shared<ServiceEventDataSchema>();
    event.data->stageBonusItemDrop = 150;
    EXPECT_EQ(ServiceEventDescTool::BuildStageBonusText(event, ", "), "code.serviceeventdesctool.cs.4");
}

} // namespace
} // namespace game
