/*
 * Checks the stage ids set apart for areas, from 900000 on.
 */
#include "core/definitions/StageID.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(StageID, AreasHaveStageIdsOfTheirOwn) {
    EXPECT_FALSE(StageID::IsForAreaID(899999));
    EXPECT_TRUE(StageID::IsForAreaID(900000));
    EXPECT_TRUE(StageID::IsForAreaID(StageID::AllArea));
    EXPECT_FALSE(StageID::IsForAreaID(999991));
    // 900000 + 12 * 10; the way back drops the last digit, so 900125 also gives 12.
    EXPECT_EQ(StageID::ToStageID(12), 900120);
    EXPECT_EQ(StageID::ToAreaID(900125), 12);
}

} // namespace
} // namespace game
