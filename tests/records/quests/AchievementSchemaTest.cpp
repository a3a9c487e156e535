/*
 * Checks an achievement row against a table in which achievement 5 has two steps that need a
 * progress of 10 and 50. The step of the row picks the threshold, and reaching it exactly is
 * enough. Step 2 lies past both, so the row is completed and no longer completable.
 */
#include "records/quests/AchievementSchema.h"

#include <gtest/gtest.h>

#include "data/quests/AchievementTable.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(AchievementSchema, IsCompletedStepByStep) {
    TestRegistry registry;
    addRow(registry.addTable<AchievementTable>(), 5).stepDatas = {{"r1", 10}, {"r2", 50}};
    const struct {
        int32_t id, step, progress;
        bool completable, completed;
    } cases[] = {
        {5, 0, 9, false, false}, {5, 0, 10, true, false}, {5, 1, 49, false, false},
        {5, 1, 50, true, false}, {5, 2, 99, false, true}, {6, 0, 99, false, false}, // 6 is in no table
    };
    for (const auto& c : cases) {
        AchievementSchema row(7, c.id, c.progress);
        row.step = c.step;
        EXPECT_EQ(row.isCompletable(), c.completable) << c.id << " " << c.step << " " << c.progress;
        EXPECT_EQ(row.isCompleted(), c.completed) << c.id << " " << c.step << " " << c.progress;
    }
}

} // namespace
} // namespace game
