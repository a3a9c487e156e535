/*
 * Checks whether a gained item, pet or vehicle is good enough for a message. Its grade comes from
 * the row of its kind in the registry's tables, so the rows are added first, and it is then held
 * against the limits of two default configs, of which combine is the stricter one.
 */
#include "data/parameters/SystemMsgConfigs.h"

#include <gtest/gtest.h>

#include "data/items/ItemTable.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(SystemMsgConfigs, GainsForGoodCountFromAGradeOn) {
    TestRegistry registry;
    addRow(registry.addTable<ItemTable>(), ItemType{7}).grade = GradeType::RS;
    auto& pets = registry.addTable<PetTable>();
    addRow(pets, "wolf").grade = GradeType::S;
    addRow(pets, "bear").grade = GradeType::RS;
    addRow(pets, "dragon").grade = GradeType::U;
    addRow(registry.addTable<VehicleTable>(), "horse").grade = GradeType::RS;

    const SystemMsgConfigs configs;
    ItemSchema item;
    item.type = 7;
    EXPECT_TRUE(configs.defaultConfig.IsGoodEnough(&item));
    // The grade is still high enough; an end time other than 0 is reason enough to refuse the
    // item.
    item.periodEndTime = 1;
    EXPECT_FALSE(configs.defaultConfig.IsGoodEnough(&item)) << "it is lent";

    // The cat has no row in the table and thus no grade to compare, which counts as not good
    // enough.
    const PetSchema wolf(1, 1, "wolf"), bear(2, 1, "bear"), dragon(3, 1, "dragon"), unknown(4, 1, "cat");
    EXPECT_FALSE(configs.defaultConfig.IsGoodEnough(&wolf));
    EXPECT_TRUE(configs.defaultConfig.IsGoodEnough(&bear));
    EXPECT_FALSE(configs.combine.IsGoodEnough(&bear));
    EXPECT_TRUE(configs.combine.IsGoodEnough(&dragon));
    EXPECT_FALSE(configs.defaultConfig.IsGoodEnough(&unknown));
    // The cast chooses the overload for pets; a bare nullptr would fit each of the pointer
    // overloads.
    EXPECT_FALSE(configs.defaultConfig.IsGoodEnough(static_cast<const PetSchema*>(nullptr)));

    const VehicleSchema horse(5, 1, "horse");
    EXPECT_TRUE(configs.defaultConfig.IsGoodEnough(&horse));
    // The horse has the grade RS like the bear, and combine refuses both.
    EXPECT_FALSE(configs.combine.IsGoodEnough(&horse));
}

} // namespace
} // namespace game
