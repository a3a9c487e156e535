/*
 * Checks where and when a service event applies. The place comes from a list in which one matching
 * entry is enough and an empty list matches nothing; the weekday comes from bits.
 */
#include "records/events/ServiceEventDataSchema.h"

#include <gtest/gtest.h>

#include "records/events/ServiceEventWeekDayUtil.h"

namespace game {
namespace {

TEST(ServiceEventDataSchema, TakesPlaceInStagesAndInWholeAreas) {
    // Besides plain stages the list can name areas: 900070 matches area 7 and 900080 does not.
    // 999990 matches the stage in area 7 but not outside an area (0).
    const struct {
        std::vector<int32_t> stageIdList;
        bool inStage; // 71 outside any area
        bool inArea;  // 71 in area 7
    } cases[] = {{{}, false, false},
                 {{71}, true, true},
                 {{72, 900070}, false, true},
                 {{900080}, false, false},
                 {{999990}, false, true}};
    for (const auto& c : cases) {
        ServiceEventDataSchema event;
        event.stageIdList = c.stageIdList;
        EXPECT_EQ(event.matchStageId(71, 0), c.inStage) << testing::PrintToString(c.stageIdList);
        EXPECT_EQ(event.matchStageId(71, 7), c.inArea) << testing::PrintToString(c.stageIdList);
    }
}

TEST(ServiceEventWeekDayUtil, TellsOneDayFromASetOfDays) {
    using namespace ServiceEventWeekDayUtil;
    // With Mask the value is a set of days, without it one exact day, so Mon | Tue alone does not
    // contain Mon. In -1 all bits are set, Mask among them.
    EXPECT_TRUE(hasWeekDay(-1, Sat) && hasWeekDay(Mask | Mon | Tue, Mon) && hasWeekDay(Mon, Mon));
    EXPECT_FALSE(hasWeekDay(Mask | Mon, Mon | Tue) || hasWeekDay(Mon | Tue, Mon));
}

} // namespace
} // namespace game
