/*
 * Checks the bounds of a raid's shields and the search and order of its participants.
 */
#include "records/guild/RaidSchema.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(RaidSchema, HasFiveShields) {
    RaidSchema raid;
    // Also writes at -1 and 5, which must not disturb the five shields in between.
    for (int32_t idx = -1; idx <= 5; ++idx) raid.setShield(idx, 10 + idx);
    for (int32_t idx = 0; idx < 5; ++idx) EXPECT_EQ(raid.getShield(idx), 10 + idx);
    EXPECT_EQ(raid.getShield(-1), 0);
    EXPECT_EQ(raid.getShield(5), 0);
}

TEST(RaidSchema, FindsAndOrdersItsParticipants) {
    RaidSchema raid;
    raid.participants = {{.teamName = "Mira", .score = 5}, {.teamName = "Odo", .score = 9}};
    // Points into participants, so the list must not change while it is in use.
    const RaidParticipantSchema* const odo = raid.find("Odo");
    ASSERT_TRUE(odo);
    EXPECT_FALSE(raid.find("odo"));
    // The higher score comes first: 9 against 5 gives -1.
    EXPECT_EQ(RaidParticipantSchema::comparison(*odo, *raid.find("Mira")), -1);
    EXPECT_EQ(RaidParticipantSchema::comparison(*raid.find("Mira"), *odo), 1);
    EXPECT_EQ(RaidParticipantSchema::comparison(*odo, *odo), 0);
}

} // namespace
} // namespace game
