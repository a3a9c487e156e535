#include "state/TeamInfo.h"

#include <gtest/gtest.h>

#include "records/competition/WorldBossPersonalSchema.h"
#include "records/team/pets/PetSchema.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

TEST(TeamInfo, TravelsWithItsParts) {
    TeamInfo sent;
    sent.team.raceType = "Knight";
    sent.cash.cash_free = 7;
    sent.platform = Platform::iOS;
    sent.quest.completeds.add(12);
    sent.inventory.teamId = 5;
    sent.collection.AddCollected(30, 1, 0);
    sent.blockUserInfo.Add(8, "Bob");
    sent.worldBoss = {std::make_shared<WorldBossPersonalSchema>(2, 5)};
    sent.dating.edit().target = 6;

    const auto received = roundTrip(sent);
    EXPECT_EQ(received->raceType(), RaceType("Knight"));
    EXPECT_EQ(received->platform, Platform::iOS);
    EXPECT_TRUE(received->quest.completeds.contains(12));
    EXPECT_EQ(received->inventory.teamId, 5u);
    EXPECT_TRUE(received->isCollectionCompleted(30));
    EXPECT_TRUE(received->blockUserInfo.isBlock(8));
    EXPECT_EQ(received->worldBoss.size(), 1u);
    EXPECT_EQ(received->dating->target, 6u);
    EXPECT_TRUE(received->arena.absent());

    received->cashInfo.Add(Platform::Free, 3);
    EXPECT_EQ(received->cash.cash_free, 10);
    EXPECT_EQ(received->GetTotalCrystal(), 10);
}

TEST(TeamInfo, LeavesOutAbsentRows) {
    TeamInfo sent;
    sent.petList = {nullptr, std::make_shared<PetSchema>(3, 5, "Fox"), nullptr};
    sent.worldBoss = {nullptr};
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(sent);
    TeamInfo received;
    SynchronizerMem s(bytes);
    received.sync(s);
    ASSERT_EQ(received.petList.size(), 1u);
    EXPECT_EQ(received.petList[0]->type, "Fox");
    EXPECT_TRUE(received.worldBoss.empty());
}

} // namespace
} // namespace game
