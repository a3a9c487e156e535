#include "records/team/pets/PetSchema.h"

#include <gtest/gtest.h>

#include "data/pets/PetTable.h"
#include "data/pets/PetUpgradeTable.h"
#include "data/pets/VehicleTable.h"
#include "data/store/RebuyTable.h"
#include "records/team/pets/VehicleDestroyedSchema.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(PetSchema, ItsTypeSaysWhatItFindsAndWhetherItCanBeExchanged) {
    TestRegistry registry;
    auto fox = std::make_unique<PetData>();
    fox->id = "fox";
    fox->grade = GradeType::A;
    fox->search = 3;
    registry.addTable<PetTable>().Add(std::move(fox));
    registry.addTable<PetUpgradeTable>().abilityRateByLevel = std::vector<float>(20, 0.5f);
    auto price = std::make_unique<RebuyData>();
    price->type = "Pet";
    price->grade = GradeType::A;
    price->rebuyCount = 1;
    registry.addTable<RebuyTable>().Add(std::move(price));

    PetSchema pet(3, 5, "fox");
    pet.level = 7;
    EXPECT_EQ(pet.GetLevel(), 10);
    EXPECT_EQ(pet.calcSearch(), 1.5f);
    EXPECT_TRUE(pet.IsRebuyable());
    EXPECT_EQ(pet.ToString(), "3 fox");

    const PetSchema unknown(4, 5, "owl");
    EXPECT_EQ(unknown.calcSearch(), 0);
    EXPECT_FALSE(unknown.IsRebuyable());

    PetSchema copy(8, 9, "owl");
    EXPECT_EQ(copy.data(), nullptr);
    copy.CopyFrom(pet);
    EXPECT_EQ(copy.data(), pet.data());
    EXPECT_EQ(copy.level, 7);
    EXPECT_EQ(copy.ToString(), "8 fox");
}

TEST(PetSchema, AnExchangeLeavesItLocked) {
    PetSchema pet;
    pet.SetFlag(PetVehicleFlag::Locked);
    EXPECT_FALSE(pet.IsRebought());
    pet.SetRebought();
    EXPECT_TRUE(pet.IsRebought());
    EXPECT_EQ(pet.flag, 6);
}

TEST(PetSchema, SearchesUntilTheEndTime) {
    const DateTimeOffset now = TestClock::utc(2024, 3, 15);
    const TestClock clock(now);
    PetSchema pet;
    EXPECT_FALSE(pet.isSearching() || pet.isSearchingFinished());
    pet.searchEndTime = TimeUtil::ToUSec(now) + 1;
    EXPECT_TRUE(pet.isSearching() && !pet.isSearchingFinished());
    pet.searchEndTime -= 1;
    EXPECT_TRUE(pet.isSearchingFinished());
    pet.stopSearching();
    EXPECT_FALSE(pet.isSearching());
}

TEST(VehicleSchema, ComesBackWithoutItsIds) {
    VehicleSchema horse(3, 5, "horse");
    horse.fatigue = 2.5f;
    horse.grade = 4;
    EXPECT_EQ(horse.maxFatigue(), 1);
    VehicleDestroyedSchema destroyed;
    destroyed.CopyFrom(horse);
    EXPECT_EQ(destroyed.ToString(), "3 horse 2.5 4");
    EXPECT_EQ(destroyed.teamId, 5u);
    EXPECT_EQ(destroyed.ToVehicleSchema()->ToString(), "0 horse 2.5 4");
}

} // namespace
} // namespace game
