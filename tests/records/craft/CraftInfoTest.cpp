/*
 * Checks which recipes can be crafted, which depends on the recipe's row in the table and on the
 * unlocks stored for the player. IsBasisLearned looks at the table only, while IsAvailable also
 * takes the stored unlocks into account.
 */
#include "records/craft/CraftInfo.h"

#include <gtest/gtest.h>

#include "data/craft/CraftTable.h"
#include "records/craft/CraftAvailableSchema.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(CraftInfo, RecipesAreOpenToEverybodyOrUnlocked) {
    TestRegistry registry;
    auto& recipes = registry.addTable<CraftTable>();
    // A hidden recipe is neither known nor available, even with the lock open. Otherwise the lock
    // decides if there is one, so Unlock outweighs disabled; without a lock, disabled does.
    const struct {
        bool hide, disabled;
        LockedValue lock;
        bool known, available;
    } cases[] = {
        {false, false, LockedValue::None, true, true},    {false, false, LockedValue::Lock, true, false},
        {false, true, LockedValue::None, true, false},    {false, true, LockedValue::Unlock, true, true},
        {true, false, LockedValue::Unlock, false, false},
    };
    int32_t id = 0;
    for (const auto& c : cases) {
        const ItemType recipe{++id};
        auto& row = addRow(recipes, recipe);
        row.hide = c.hide;
        row.disabled = c.disabled;
        row.SetContentLock(c.lock);

        CraftInfo info;
        EXPECT_EQ(CraftInfo::IsBasisLearned(recipe), c.known) << id;
        EXPECT_EQ(info.IsAvailable(recipe), c.available) << id;
        // A stored unlock outweighs the row, even for the hidden recipe.
        info.AddAvailable(recipe);
        EXPECT_TRUE(info.IsAvailable(recipe)) << id;
    }
    const ItemType unknown{99};
    EXPECT_FALSE(CraftInfo::IsBasisLearned(unknown));
    EXPECT_FALSE(CraftInfo().IsAvailable(unknown));
    // The unlock also holds for a recipe that has no row, and it survives being sent.
    const CraftInfo unlocked({std::make_shared<CraftAvailableSchema>(7, 99)});
    EXPECT_TRUE(roundTrip(unlocked)->IsAvailable(unknown));
}

} // namespace
} // namespace game
