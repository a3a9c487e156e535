/*
 * Checks the things that wait for the player until they expire. addItem and addMaterial set the
 * end themselves from the clock, while add keeps the end a thing already has, which lets the tests
 * mix different ends. The store also remembers its earliest end, and removal has to keep that in
 * step.
 */
#include "state/bag/TempInventory.h"

#include "tests/state/bag/BagWorld.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

class TempInventoryTest : public BagWorld {
protected:
    TempInventory& waiting = hero.tempInventory;
};

TEST_F(TempInventoryTest, RewardsWaitForSixHours) {
    const auto blade = item(1, sword);
    waiting.addItem(blade);
    const auto potions = waiting.addMaterial(potion, 2);
    const uint32_t end = now + 6 * 3600;
    EXPECT_EQ(blade->expiredTick, end);
    EXPECT_EQ(potions->expiredTick, end);

    // What comes later does not let it wait longer.
    clock.set(TimeUtil::FromUSec(now + 60));
    // Adding the same blade again neither doubles it nor renews its end. The 3 potions join the
    // waiting stack, which becomes 5 and keeps its earlier end.
    waiting.addItem(blade);
    EXPECT_EQ(waiting.addMaterial(potion, 3), potions);
    EXPECT_EQ(waiting.Count(), 2);
    EXPECT_EQ(potions->num, 5);
    EXPECT_EQ(waiting.getExpirationTime(), end);

    EXPECT_THAT(waiting.getExpiredAll(), IsEmpty());
    // At the very second of its end a thing has expired. The list names the item by its id 1 and
    // the stack by its type 4.
    clock.set(TimeUtil::FromUSec(end));
    EXPECT_THAT(waiting.getExpiredAll(), ElementsAre(1, potion));
}

TEST_F(TempInventoryTest, KnowsWhatItHas) {
    waiting.add(stack(potion, 2, now + 20));
    waiting.add(stack(potion, 7, now + 10));
    waiting.add(item(1, sword, now + 30));
    EXPECT_EQ(waiting.getExpirationTime(), now + 10);
    EXPECT_TRUE(waiting.hasMaterial(potion, 7)); // the stack that expires first
    // The stacks of 2 and 7 are not summed, or 9 would be enough.
    EXPECT_FALSE(waiting.hasMaterial(potion, 9));
    EXPECT_TRUE(waiting.hasMaterial(sword, 1));
    EXPECT_FALSE(waiting.hasMaterial(sword, 2));
    EXPECT_FALSE(waiting.hasMaterial(herb, 0));
    EXPECT_TRUE(waiting.hasItem(potion, 2));
    EXPECT_FALSE(waiting.hasItem(potion, 3));
    EXPECT_FALSE(waiting.hasItem(herb, 0));

    const auto copy = roundTrip(waiting);
    // The earliest end is not saved with the record. After reading it is 0 until refreshBelongs
    // works it out from the entries.
    EXPECT_EQ(copy->getExpirationTime(), 0u);
    copy->refreshBelongs();
    EXPECT_EQ(copy->getExpirationTime(), now + 10);
    // One call removes both potion stacks; otherwise an end would be left below.
    EXPECT_TRUE(copy->removeItem(potion));
    EXPECT_TRUE(copy->removeItem(1));
    EXPECT_FALSE(copy->removeItem(1));
    EXPECT_EQ(copy->getExpirationTime(), 0u);
}

TEST_F(TempInventoryTest, OnlyWhatHasExpiredIsRemoved) {
    const auto fill = [&] {
        waiting.Clear();
        for (const uint32_t end : {now + 50, now, now - 1}) {
            // The number tells the stacks apart: 150, 100 and 99. For now - 1 the unsigned
            // difference wraps around, and adding 100 brings it back to 99.
            waiting.add(stack(potion, static_cast<int32_t>(end - now + 100), end));
        }
        waiting.add(item(1, sword, now - 2));
        waiting.add(item(2, sword, now + 1));
    };
    fill();
    // Sword 1 ended at now - 2, earlier than the two expired stacks, so its id comes first.
    EXPECT_EQ(waiting.getExpiredBelong(), 1u);
    EXPECT_EQ(waiting.removeExpired().size(), 3u);
    EXPECT_EQ(waiting.getExpiredBelong(), 0u);
    EXPECT_THAT(waiting.removeExpired(), IsEmpty());
    EXPECT_THAT(counts(waiting.materials), ElementsAre(Pair(potion, 150)));
    EXPECT_THAT(ids(waiting.items), ElementsAre(2));

    // The client tells the server what has expired. Its clock may be behind.
    fill();
    const std::vector<uint64_t> expired = waiting.getExpiredAll();
    clock.set(TimeUtil::FromUSec(now - 10));
    // With the clock 10 seconds back none of these has ended yet, but the named things must still
    // go. The potion stack that ends at now + 50 has the same id as the expired ones and has to
    // stay.
    hero.expiredTempInventory(expired);
    EXPECT_THAT(counts(waiting.materials), ElementsAre(Pair(potion, 150)));
    EXPECT_THAT(ids(waiting.items), ElementsAre(2));

    waiting.add(item(potion, sword, now));
    waiting.removeItems({potion});
    EXPECT_THAT(waiting.materials, IsEmpty()) << "an item and a stack may have the same id";
    EXPECT_THAT(ids(waiting.items), ElementsAre(2));
}

} // namespace
} // namespace game
