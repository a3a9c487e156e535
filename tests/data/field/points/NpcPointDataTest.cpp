/*
 * Checks which quest tasks an NPC point serves, where its uid comes from, what a clone keeps, and
 * which way a rotation faces.
 */
#include "data/field/points/NpcPointData.h"

#include <gtest/gtest.h>

#include "core/ids/Uid.h"
#include "data/field/points/PosRot.h"

namespace game {
namespace {

TEST(NpcPointData, ServesARangeOfQuestTasks) {
    NpcPointData chain, single;
    // The range runs from task 2 of quest 5 to task 1 of quest 7, both included. Task limits count
    // only in the first and last quest, so any task of quest 6 is served.
    std::tie(chain.questId, chain.taskFrom, chain.questIdMax, chain.taskTo) = std::tuple(5, 2, 7, 1);
    // Within a single quest both limits apply at once: tasks 2 to 4.
    std::tie(single.questId, single.taskFrom, single.questIdMax, single.taskTo) = std::tuple(5, 2, 5, 4);
    const struct {
        const NpcPointData& npc;
        int32_t quest, task;
        bool served;
    } cases[] = {{chain, 5, 2, true},   {chain, 5, 1, false},  {chain, 6, 0, true},  {chain, 7, 1, true},
                 {chain, 7, 2, false},  {chain, 8, 0, false},  {single, 5, 3, true}, {single, 5, 4, true},
                 {single, 5, 5, false}, {single, 5, 1, false}, {single, 6, 3, false}};
    for (const auto& c : cases)
        EXPECT_EQ(c.npc.checkForQuest(c.quest, c.task), c.served) << c.quest << c.task;
}

TEST(NpcPointData, HasTheUidOfItsIdUnlessItGetsAnother) {
    NpcPointData npc;
    EXPECT_EQ(npc.uid(), 0);
    npc.id = "blacksmith";
    EXPECT_EQ(npc.uid(), Uid::genNpc("blacksmith"));
    npc.setUid(7);
    EXPECT_EQ(npc.uid(), 7);

    npc.questId = npc.questIdMax = 5;
    npc.pathPoints = {{1, 2, 3}};
    const auto clone = npc.Clone();
    // A clone drops the uid set by hand and the quest range, but keeps the path.
    EXPECT_EQ(clone->uid(), Uid::genNpc("blacksmith"));
    EXPECT_FALSE(clone->isForQuest());
    EXPECT_EQ(clone->pathPoints, npc.pathPoints);
    npc.npcType = NpcType::Sell;
    EXPECT_EQ(npc.ToString(), "[NpcPointData] blacksmith Sell");
}

TEST(PosRot, FacesAWay) {
    const Vector3 forward = PosRot{{}, 90}.forward();
    // The angle is in degrees, and 90 looks along x. The sine and cosine are rounded, so the
    // comparison needs a tolerance.
    EXPECT_NEAR(forward.x, 1, 1e-6);
    EXPECT_NEAR(forward.z, 0, 1e-6);
}

} // namespace
} // namespace game
