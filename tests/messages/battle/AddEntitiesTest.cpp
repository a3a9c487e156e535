/*
 * Checks that snapshots are taken until their sizes add up to 10240.
 */
#include "messages/battle/AddEntities.h"

#include <gtest/gtest.h>

namespace game {
namespace {

std::shared_ptr<EntitySnapshot> snapshotOf(std::size_t size) {
    auto snapshot = std::make_shared<EntitySnapshot>();
    snapshot->buf = std::vector<uint8_t>(size);
    return snapshot;
}

TEST(AddEntities, TakesWhatFitsIntoAPacket) {
    NetMsg::AddEntities message;
    EXPECT_TRUE(message.Add(snapshotOf(10000)));
    // 10000 + 241 is one too many, and the refused snapshot must not count, or 240 would no longer
    // fit.
    EXPECT_FALSE(message.Add(snapshotOf(241)));
    EXPECT_TRUE(message.Add(snapshotOf(240)));
    EXPECT_EQ(message.monSnapshots.size(), 2);
    EXPECT_EQ(message.bufSizes, 10240);

    message.Clear();
    EXPECT_TRUE(message.monSnapshots.empty());
    EXPECT_TRUE(message.Add(snapshotOf(10240)));
}

} // namespace
} // namespace game
