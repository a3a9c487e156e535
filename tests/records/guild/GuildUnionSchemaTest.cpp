/*
 * Checks that a relation between two guilds counts as a union once it is complete, whichever guild
 * is named first.
 */
#include "records/guild/GuildUnionSchema.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(GuildUnionSchema, UnitesItsTwoGuildsOnceItIsComplete) {
    GuildUnionSchema relation;
    relation.fromGuildId = 1;
    relation.toGuildId = 2;
    relation.UnionComplete(GuildUnionSchema::UnionType::Request, 10);
    EXPECT_FALSE(relation.CheckUnionComplete(1, 2));

    relation.UnionComplete(GuildUnionSchema::UnionType::Complete, 20);
    EXPECT_EQ(relation.changeTime, 20);
    EXPECT_TRUE(relation.CheckUnionComplete(1, 2));
    EXPECT_TRUE(relation.CheckUnionComplete(2, 1));
    // The ids have to be the two guilds of the relation; one of them named twice is not enough.
    EXPECT_FALSE(relation.CheckUnionComplete(1, 1));
    EXPECT_FALSE(relation.CheckUnionComplete(1, 3));
}

} // namespace
} // namespace game
