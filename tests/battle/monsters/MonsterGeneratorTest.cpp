/*
 * Checks how the records of units are made from a race, a spawn, a point on the map or a row of
 * the team's data. The generator looks races up by name in the sample data that the fixture holds,
 * and gives null and a line in the log where it cannot make a unit. The tests compare the ids,
 * levels and skills, which come from the caller, the source or a default depending on the kind of
 * unit.
 */
#include "battle/monsters/MonsterGenerator.h"

#include <gmock/gmock.h>

#include "data/field/points/NpcPointData.h"
#include "data/field/spawns/ISpawnInfoData.h"
#include "data/items/ItemType.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

using testing::ElementsAre;

const RaceType wolf("Wolf");

class MonsterGeneratorTest : public testing::Test {
protected:
    const SampleData data;
};

TEST_F(MonsterGeneratorTest, GivesAUnitTheSkillsOfItsRace) {
    const auto plain = MonsterGenerator::generateAI(5, wolf, -3, false);
    EXPECT_EQ(plain->teamId, 5);
    // A level below 1 is raised to 1.
    EXPECT_EQ(plain->level, 1);
    EXPECT_EQ(plain->raceGroup, MonsterRaceGroupType::Animal);
    // The last argument decides about skills; false leaves the list empty.
    EXPECT_TRUE(plain->skillInfos.empty());
    EXPECT_TRUE(Uid::IsAI(plain->Id));

    const auto skilled = MonsterGenerator::generatePC(5, RaceType("Crusader"), 7, true);
    EXPECT_EQ(skilled->level, 7);
    ASSERT_FALSE(skilled->skillInfos.empty());
    for (const auto& skill : skilled->skillInfos) EXPECT_EQ(skill->skillLevel, 1);
    EXPECT_FALSE(Uid::IsAI(skilled->Id));
    // Equal arguments still give another unit: each call makes a new id.
    EXPECT_NE(MonsterGenerator::generatePC(5, RaceType("Crusader"), 7, true)->Id, skilled->Id);
}

TEST_F(MonsterGeneratorTest, LogsWhatItCannotMake) {
    const LogCapture log;
    EXPECT_EQ(MonsterGenerator::generateSummon(1, RaceType("Dragon"), 1, true), nullptr);
    EXPECT_EQ(MonsterGenerator::generatePet(1, "Ann", nullptr), nullptr);
    EXPECT_EQ(MonsterGenerator::generateVehicle(1, "Ann", nullptr), nullptr);
    EXPECT_THAT(log.lines(),
                ElementsAre("ChrData doesn't exist Dragon", "petInfo is null", "vehicleInfo is null"));
}

TEST_F(MonsterGeneratorTest, ASpawnMayHaveAnotherIdAndLevel) {
    ISpawnInfoData spawn;
    spawn.race = wolf;
    spawn.level = 4;
    spawn.clsType = BaseAbilityClassType::Low_Knight;
    // An id and a level of 0 mean that none are given: the id is made up as for an AI, and the
    // level of 4 comes from the spawn.
    const auto own = MonsterGenerator::generateSpawn(0, 0, spawn, 0);
    EXPECT_TRUE(Uid::IsAI(own->Id));
    EXPECT_EQ(own->level, 4);
    EXPECT_EQ(own->classType, BaseAbilityClassType::Low_Knight);
    // Given values win over those of the spawn.
    const auto given = MonsterGenerator::generateSpawn(0, 77, spawn, 9);
    EXPECT_EQ(given->Id, 77);
    EXPECT_EQ(given->level, 9);
}

TEST_F(MonsterGeneratorTest, OnlySomePointsHaveAnNpc) {
    // Makes a point of the given type and puts the result into words. The point always asks for
    // level 6, so the answers show which types listen to it.
    const auto npc = [](NpcType type, const char* race) -> std::string {
        NpcPointData point;
        point.npcType = type;
        point.race = RaceType(race);
        point.level = 6;
        const auto info = MonsterGenerator::generateNpc(point);
        return info ? format("{0} {1} {2}", info->raceType, info->level,
                             info->skillInfos.empty() ? "without skills" : "with skills")
                    : "nobody";
    };
    const LogCapture log;
    EXPECT_EQ(npc(NpcType::Normal, "Wolf"), "Wolf 1 without skills");
    EXPECT_EQ(npc(NpcType::FamilyShop, "Blacksmith"), "Blacksmith 1 without skills");
    EXPECT_EQ(npc(NpcType::Operate, "Wolf"), "Wolf 1 without skills");
    // An empty race means that nobody stands there, which is no mistake and is not logged.
    EXPECT_EQ(npc(NpcType::Operate, ""), "nobody");
    // A turret fights, so it takes the level of its point and has skills, unlike the shops and
    // plain NPCs.
    EXPECT_EQ(npc(NpcType::MobaTurretPoint, "Wolf"), "Wolf 6 with skills");
    EXPECT_EQ(npc(NpcType::Blocker, "Wolf"), "nobody");
    // The race of the point is passed over here.
    EXPECT_EQ(npc(NpcType::WarpPointIn, "Wolf"), "WarpPoint 1 without skills") << "a race of its own";
    EXPECT_TRUE(log.lines().empty());
    // A race that is named but unknown is the case that leaves a line in the log.
    EXPECT_EQ(npc(NpcType::Normal, "Ghost"), "nobody");
    EXPECT_THAT(log.lines(), ElementsAre("ChrData doesn't exist Ghost"));
}

TEST_F(MonsterGeneratorTest, CompanionsKeepTheIdOfTheirRow) {
    PetSchema pet;
    pet.Id = 31;
    pet.type = "Owl";
    pet.customName = "Hoot";
    const auto info = MonsterGenerator::generatePet(5, "Ann", &pet);
    // The id of the row must survive so that the unit can be matched with it; no new one is made.
    EXPECT_EQ(info->Id, 31);
    EXPECT_EQ(info->teamId, 5);
    EXPECT_EQ(info->teamName, "Ann");
    EXPECT_EQ(info->petName, "Hoot");
    EXPECT_EQ(info->level, 10);
    EXPECT_EQ(info->monsterType, MonsterType::Pet);

    const VehicleSchema vehicle(32, 5, "Fox");
    // Vehicles have no type of their own here and count as pets.
    EXPECT_EQ(MonsterGenerator::generateVehicle(5, "Ann", &vehicle)->monsterType, MonsterType::Pet);
}

TEST_F(MonsterGeneratorTest, DressesCharactersThatAreShown) {
    const ItemType equips[] = {ItemType{1}, ItemType{2}, ItemType{3}};
    // One entry fewer than the items: strengths are matched by position, and the third item, left
    // without one, gets 0.
    const uint8_t strengthens[] = {7, 8};
    const auto shown =
        MonsterGenerator::generateAIForChrSelect(5, RaceType("Crusader"), 1, equips, strengthens);
    std::vector<std::pair<int32_t, int32_t>> items;
    for (const auto& item : *shown->items) items.emplace_back(item->type, item->strengthen);
    EXPECT_THAT(items, ElementsAre(std::pair(1, 7), std::pair(2, 8), std::pair(3, 0)));
}

} // namespace
} // namespace game
