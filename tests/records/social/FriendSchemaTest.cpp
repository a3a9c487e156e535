/*
 * Checks that two characters share one row, whichever of them is named first. The constructor puts
 * the smaller id into teamId and, if it has to swap the ids, turns the type round as well:
 * Requesting becomes Requested and Parent becomes Child, while mutual types stay.
 */
#include "records/social/FriendSchema.h"

#include <gtest/gtest.h>

#include "records/base/RowCondition.h"

namespace game {
namespace {

TEST(FriendSchema, IsStoredOnceForBothCharacters) {
    using enum FriendType;
    // With the top bit set, odo would sort before mira if the ids were compared as signed numbers.
    const uint64_t mira = 4, odo = 1ull << 63;
    const struct {
        FriendType type, reversed;
    } cases[] = {{None, None},   {Requesting, Requested}, {Requested, Requesting}, {Friend, Friend},
                 {Lover, Lover}, {Married, Married},      {Parent, Child},         {Child, Parent},
                 {Guild, Guild}, {Block, Block}};
    for (const auto& c : cases) {
        const FriendSchema sorted(mira, odo, c.type), swapped(odo, mira, c.type);
        EXPECT_EQ(sorted.type, c.type);
        EXPECT_EQ(swapped.type, c.reversed);
        EXPECT_EQ(swapped.teamId, mira);
        EXPECT_EQ(swapped.friend_, odo);
    }

    const RowCondition row{"teamId = ? AND friend = ?", {mira, odo}};
    EXPECT_EQ(FriendSchema(odo, mira, Friend).QueryWhere(), row);
    EXPECT_EQ(FriendSchema::BuildUniqueWhere(odo, mira), row);
    EXPECT_EQ(FriendSchema::BuildAllWhere(odo), (RowCondition{"(teamId = ? OR friend = ?)", {odo, odo}}));
}

} // namespace
} // namespace game
