/*
 * Tests the rows of pets and vehicles, the lists that PetTable builds from its rows, and the fixed
 * lists of PetUpgradeTable. Rows go from CSV text to data and through a round trip, with a look at
 * single cells and at the values that stand in for missing ones.
 */
#include "data/pets/PetTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "data/pets/PetUpgradeTable.h"
#include "data/pets/VehicleTable.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(PetTable, GroupsItsRowsAndKnowsTheGradesInUse) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvLoader<PetTable>>("PetTable");
    registry.write("PetTable.csv",
                   "id,race,grade,groups\nFox,,A,wood;fast\nOwl,,,wood\nCat,,A\nSun,,P,fast\n");
    const auto loaded = loader.loadBinary(loader.saveBinary(*loader.loadFromRawFiles()));
    auto& pets = dynamic_cast<PetTable&>(*loaded);
    // The table comes straight from its loader, so the test itself has to run the step after
    // loading before it asks for grades and groups.
    pets.OnPostLoadData(false);
    const PetData *fox = pets.Get("Fox"), *owl = pets.Get("Owl"), *cat = pets.Get("Cat");
    // B is listed although no row has it, while P is not, although Sun has it.
    EXPECT_THAT(pets.Grades, ElementsAre(GradeType::C, GradeType::B, GradeType::A));
    EXPECT_THAT(*pets.getListsByGroup("wood"), ElementsAre(fox, owl));
    EXPECT_EQ(pets.getListsByGroup("sea"), nullptr);
    EXPECT_THAT(pets.getListByGrade(GradeType::A, false, nullptr), ElementsAre(fox, cat));
    // With true only pets in a group count, which drops Cat. The last argument is a pet to leave
    // out, so without Fox nothing remains.
    EXPECT_THAT(pets.getListByGrade(GradeType::A, true, nullptr), ElementsAre(fox));
    EXPECT_THAT(pets.getListByGrade(GradeType::A, true, fox), testing::IsEmpty());
    // A row that ends early gets MaxCount as its skill type, which stands for none, and 1 for
    // search.
    EXPECT_EQ(owl->petSkillLevelType, PetSkillLevelType::MaxCount);
    EXPECT_EQ(owl->search, 1);
}

TEST(PetData, ReadsAndWritesItsCells) {
    // The item types must be there before the row is read, or Herb in its food cell could not
    // become ItemType 1.
    loadItemTypes("Herb,1");
    const auto fox = csvRoundTrip<PetData>(
        "Fox,Wolf,S,a;b,Icon/Pet/fox.png,1;2;3,2;2;2,1.5,3,4,type2,5,Herb,6,7,"
        "Gold,8,0.5,0.25");
    EXPECT_EQ(fox->followMax, 3);
    // Herb is looked up by name and gives the number loaded above.
    EXPECT_EQ(fox->favoriteFood, ItemType{1});
    // This is the last cell of the row, so it comes out right only if those before it are read and
    // written in step.
    EXPECT_EQ(roundTrip(*fox)->rebuyProb, 0.25f);
}

TEST(VehicleData, ReadsAndWritesItsCells) {
    const auto horse = csvRoundTrip<VehicleData>(
        "Horse,a,Model/Horse/horse.prefab,Icon/Pet/"
        "horse.png,5,1,50,Bone01,ride,1;2;3,0;90;0,0;1;0,1.5,3,2.5,0.5,1,"
        "Gold,8,Sound/Horse/start.wav,Sound/Horse/run.wav,0.5,1.5,S,0.25,0.75");
    // Semicolons part the numbers within one cell, so 0;90;0 is a single vector.
    EXPECT_EQ(horse->linkRot, (Vec3{0, 90, 0}));
    EXPECT_EQ(roundTrip(*horse)->rebuyProb, 0.75f);

    // A row with nothing but an id is accepted, and the other cells take their defaults, which are
    // not all zero.
    CSVLine bare("Horse");
    VehicleData plain;
    EXPECT_TRUE(plain.Set(bare.reader));
    EXPECT_EQ(plain.maxFatigue, 100);
    EXPECT_EQ(plain.sellPrice, 1);
    EXPECT_EQ(plain.grade, GradeType::C);
}

TEST(PetUpgradeTable, AnswersNothingOutsideItsLists) {
    const PetUpgradeTable table;
    // Places count from 0 and ids from 1, so place 2 is summonpet_3 and summonpet_2 is level 1.
    EXPECT_EQ(table.getSummonPetStoreId(2), "summonpet_3");
    EXPECT_TRUE(table.getSummonPetStoreId(3).absent() && table.getSearchReward(-1).absent());
    EXPECT_EQ(table.getSummonLevel("summonpet_2"), 1);
    EXPECT_EQ(table.getSummonLevel("horse"), -1);
    EXPECT_EQ(table.getAbilityRateByLevel(10), 1.1f);
    // A level beyond the list gives a rate of 0 and not the last rate.
    EXPECT_EQ(table.getAbilityRateByLevel(30), 0);
}

} // namespace
} // namespace game
