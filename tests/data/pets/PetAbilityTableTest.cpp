/*
 * Tests what pets and vehicles bring their owner and how they are exchanged, searched with and
 * summoned. The fixture loads ability tables from CSV text and adds the kinds of companion, since
 * the buffs depend on both. Tables are reached through Data, so a test has to load those it needs
 * before it asks. The tests without the fixture set up their own registry or need none.
 */
#include "data/pets/PetAbilityTable.h"

#include <gmock/gmock.h>

#include "core/random/MersenneTwister.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "data/pets/PetSkillLevelTable.h"
#include "data/pets/PetTable.h"
#include "data/pets/PetUpgradeTable.h"
#include "data/pets/VehicleAbilityTable.h"
#include "data/pets/VehicleTable.h"
#include "data/pets/VehicleUpgradeTable.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using enum MonsterAbilityType;
using testing::ElementsAre;
using testing::IsEmpty;

// A fox and a pony whose ability levels 1 to 12 give as many hit points.
class CompanionAbilities : public testing::Test {
protected:
    CompanionAbilities() {
        std::string levels;
        // The pair with the blank type and the 9 must be skipped, so each level gives two buffs,
        // MaxHp by its number and Strength by 5%.
        for (int32_t level = 1; level <= 12; ++level)
            levels += format("\n,{0},MaxHp,{0},,9,Strength,5%", level);
        // Lines with a blank id belong to the id above them. Fox gets a second line for level 5
        // and one without a level, and neither may count. Owl has no levels, and Bat has levels
        // but no row in PetTable.
        load<PetAbilityTable>("PetAbilityTable", "id,level\nFox" + levels +
                                                     "\n,5,MaxHp,99\n,,MaxHp,99\nOwl\nBat" + levels + "\n");
        load<VehicleAbilityTable>("VehicleAbilityTable", "id,level\nPony" + levels + "\n");
        PetTable& pets = registry.addTable<PetTable>();
        for (const char* kind : {"Fox", "Owl"}) addRow(pets, kind);
        addRow(registry.addTable<VehicleTable>(), "Pony");
    }

    // The loader has to be registered and its file written before loadTable can read the table.
    template <class T>
    void load(const std::string& name, const std::string& csv) {
        registry.add<Data::CsvMultiLineLoader<T>>(name);
        registry.write(name + ".csv", csv);
        Data::loadTable<T>();
    }
    // Gives pets and vehicles a curve with this many levels. Tests that do not call it run without
    // a LevelTable.
    void loadCurves(int32_t levels) {
        std::string curve;
        for (int32_t level = 1; level <= levels; ++level) curve += format("\n,{0},100", level);
        load<LevelTable>("LevelTable", "id,level\npet" + curve + "\nvehicle" + curve + "\n");
    }

    // Can be static because ApplyStaticBuffs finds its tables through Data and not through the
    // fixture.
    static List<SkillBuffUnit> buffsOf(const Text& petType) {
        MonsterInfo hero;
        const PetSchema pet(1, 2, petType);
        PetTable::ApplyStaticBuffs(hero, &pet);
        return hero.staticBufs;
    }

    TestRegistry registry;
};

TEST_F(CompanionAbilities, TheFirstLineOfALevelCounts) {
    const PetAbilityTable& table = *Data::GetTable<PetAbilityTable>();
    const PetAbilityData& fox = *table.Get("Fox");
    // The line without a level has not changed the last level.
    EXPECT_EQ(fox.finalLevel, 12);
    EXPECT_THAT(fox.getData(5)->buffs, ElementsAre(PetBuffInfo{MaxHp, Amount::Point(5)},
                                                   PetBuffInfo{Strength, Amount::Rate(0.05f)}));
    // A level beyond the last gives the data of the last one, the very same object. A pet without
    // levels and an unknown pet both give null.
    EXPECT_EQ(table.getPetAbilityData("Fox", 40), fox.getData(12));
    EXPECT_EQ(table.getPetAbilityData("Owl", 1), nullptr);
    EXPECT_EQ(table.getPetAbilityData("Wolf", 1), nullptr);

    const Data::ILoader& loader = *Data::GetLoader<PetAbilityTable>();
    // packed owns the table that was read back, so it must live as long as the pointers taken from
    // it.
    const auto packed = loader.loadBinary(loader.saveBinary(table));
    EXPECT_EQ(dynamic_cast<const PetAbilityTable&>(*packed).getPetAbilityData("Fox", 5)->buffs,
              fox.getData(5)->buffs);
}

TEST(PetAbilityData, WritesItsLevelsInTheirOrder) {
    PetAbilityData owl;
    owl.id = "Owl";
    // Level 2 is added before level 1, so the text below comes out right only if the levels are
    // sorted when written.
    owl.abilityDic.add(2, {2, {{MaxHp, Amount::Point(7)}}});
    owl.abilityDic.add(1, {1, {{MaxHp, Amount::Rate(0.5f)}, {Strength, Amount::Point(3)}}});
    EXPECT_EQ(csvOf(owl), "Owl\n,1,MaxHp,50%,Strength,3\n,2,MaxHp,7");
}

TEST_F(CompanionAbilities, TheOwnerGetsThoseOfTheLevelThatCounts) {
    // With no curve loaded, level 10 counts, although the ability table goes up to 12.
    EXPECT_EQ(buffsOf("Fox")[0].amount, Amount::Point(10)) << "the level of every pet";
    loadCurves(4);
    // The curve now ends at 4, below 10, so the buffs of level 4 apply.
    EXPECT_EQ(buffsOf("Fox")[0].amount, Amount::Point(4)) << "the last level of the curve";
    EXPECT_THAT(buffsOf("Owl"), IsEmpty());
    EXPECT_THAT(buffsOf("Wolf"), IsEmpty());
    EXPECT_THAT(buffsOf("Bat"), IsEmpty()) << "is no kind of pet";

    MonsterInfo rider;
    // Without a pet or a vehicle nothing is added, and the rider's list stays empty for the pony
    // below.
    PetTable::ApplyStaticBuffs(rider, nullptr);
    VehicleTable::ApplyStaticBuffs(rider, nullptr);
    EXPECT_THAT(rider.staticBufs, IsEmpty());
    const VehicleSchema pony(1, 2, "Pony");
    VehicleTable::ApplyStaticBuffs(rider, &pony);
    EXPECT_EQ(rider.staticBufs[0].amount, Amount::Point(4));
}

TEST(PetSkillLevelData, HasAColumnForEachType) {
    // The first cell is the level, so type2 is read from the third. MaxCount has no column of its
    // own and gives zero.
    const auto level = csvRoundTrip<PetSkillLevelData>("3,5,10%,0,0,0,7");
    EXPECT_EQ(level->GetValue(PetSkillLevelType::type2), Amount::Rate(0.1f));
    EXPECT_EQ(level->GetValue(PetSkillLevelType::MaxCount), Amount::ZeroPoint);
    // Cells missing at the end of a line are no error; their types give zero.
    CSVLine bare("3,5");
    PetSkillLevelData row;
    EXPECT_TRUE(row.Set(bare.reader));
    EXPECT_EQ(row.GetValue(PetSkillLevelType::type6), Amount::ZeroPoint);
}

TEST(PetTable, AnExchangeNeedsAnotherPetOfTheGradeInAGroup) {
    TestRegistry registry;
    registry.add<Data::CsvLoader<PetTable>>("PetTable");
    registry.write("PetTable.csv", "id,race,grade,groups\nFox,,A,wood\nCat,,A\nOwl,,B,wood\n");
    Data::loadTable<PetTable>();
    const PetTable& table = *Data::GetTable<PetTable>();
    // Cat can be exchanged for Fox, which shares its grade A and is in a group. Fox cannot: Cat
    // has the same grade but no group, and Owl has a group but grade B. Wolf is not in the table.
    EXPECT_TRUE(table.IsReboughtable(PetSchema(1, 2, "Cat")));
    EXPECT_FALSE(table.IsReboughtable(PetSchema(1, 2, "Fox")));
    EXPECT_FALSE(table.IsReboughtable(PetSchema(1, 2, "Wolf")));
}

TEST(PetUpgradeTable, ASearchBringsMoreToAPetThatFindsMore) {
    TestRegistry registry;
    registry.add<Data::CsvLoader<PetTable>>("PetTable");
    registry.write("PetTable.csv",
                   "id,race,grade,groups,icon,pos,scale,min,max,search\nFox,,,,,,,,,1\nCat,,,,,,,,,100\n");
    Data::loadTable<PetTable>();
    const PetUpgradeTable table;
    // Both generators start from the same seed, so the second foretells what the first will draw.
    MersenneTwister random(7), same(7);
    for (int i = 0; i < 50; ++i) {
        EXPECT_EQ(table.getSearchRewardCount(PetSchema(1, 2, "Fox"), random), 0);
        // The call for Fox takes one number although it brings nothing. Skipping it here keeps the
        // two generators in step.
        same.NextFloat();
        const float drawn = same.NextFloat() * 5.5f;
        // The count is the drawn value rounded to a whole number, hence the tolerance of a half:
        // 3.3 would give 3.
        EXPECT_NEAR(table.getSearchRewardCount(PetSchema(1, 2, "Cat"), random), drawn, 0.5001f);
    }
    EXPECT_EQ(table.getSearchRewardCount(PetSchema(1, 2, "Wolf"), random), 0);
    EXPECT_TRUE(table.CanLevelUp(PetSchema(1, 2, "Fox")));
}

TEST(VehicleUpgradeTable, AnswersNothingOutsideItsList) {
    const VehicleUpgradeTable table;
    // Places count from 0 while the ids count from 1, so place 2 is summonvehicle_3.
    // getSummonLevel goes the other way and gives -1 for an id of another list.
    EXPECT_EQ(table.getSummonVehicleStoreId(2), "summonvehicle_3");
    EXPECT_TRUE(table.getSummonVehicleStoreId(3).absent() && table.getSummonVehicleStoreId(-1).absent());
    EXPECT_EQ(table.getSummonLevel("summonvehicle_3"), 2);
    EXPECT_EQ(table.getSummonLevel("summonpet_1"), -1);
}

} // namespace
} // namespace game
