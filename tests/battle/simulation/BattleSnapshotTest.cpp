/*
 * Carries a running server battle over to a client by snapshots, once for the clock with the
 * waiting commands and once for single entities, and checks that the client goes on from there.
 * The server's clock started 10 seconds before the time that the test clock shows, so a client
 * that joins has an age to catch up with.
 */
#include "battle/simulation/BattleSnapshot.h"

#include "battle/commands/PlayerCmds.h"
#include "battle/entities/Flag.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "data/field/FieldData.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

constexpr int64_t oneSecond = 10'000'000;

class BattleSnapshotTest : public testing::Test {
protected:
    BattleSnapshotTest() {
        server.frameController = std::make_unique<TimeFrameController>(100 * oneSecond, 2);
        server.frameController->start();
    }
    void wait(int64_t delay, uint64_t uid) {
        const auto cmd = std::make_shared<ResetPosCmd>();
        cmd->remainTick = delay;
        cmd->monsterUid = uid;
        server.addCmd(cmd);
    }
    // Joins the bytes of the commands still queued into one text, so that the queues of two
    // battles can be compared at once.
    std::string waiting(BattleSimulation& battle) {
        const auto snapshot = battle.makeSnapshot();
        std::string text;
        for (const auto& cmd : snapshot->cmds) text += toHex(cmd->buf) + "|";
        return text;
    }

    TestClock clock{DateTimeOffset{110 * oneSecond}};
    const FieldData field;
    BattleSimulation server{nullptr, field}, client{nullptr, field};
};

TEST_F(BattleSnapshotTest, AClientJoinsABattleThatRuns) {
    wait(15 * oneSecond, 7);
    wait(30 * oneSecond, 8);
    server.pause(-1);
    const std::string sent = waiting(server);
    const auto snapshot = roundTrip(*server.makeSnapshot());
    EXPECT_EQ(snapshot->timeScale, 2);
    snapshot->addCmd(2, {}); // a number without a command
    client.SetSnapshot(*snapshot);
    EXPECT_EQ(waiting(client), sent);
    EXPECT_TRUE(client.isPaused());

    client.pauseUntil(0);
    client.update(1);
    EXPECT_EQ(client.frameController->getDeltatime(), 10) << "the whole age of the battle";
    // At 10 seconds neither command is due, as they wait for 15 and 30. Five more seconds of the
    // clock bring the first one only.
    EXPECT_EQ(client.makeSnapshot()->cmds.size(), 2u);
    clock.set({115 * oneSecond});
    client.update(1);
    EXPECT_EQ(client.makeSnapshot()->cmds.size(), 1u);
}

TEST_F(BattleSnapshotTest, ADamagedOneChangesNothing) {
    wait(15 * oneSecond, 7);
    const auto snapshot = server.makeSnapshot();
    // One byte is too short a body for this command. The good command before it must not leave the
    // client with a clock either.
    snapshot->addCmd(static_cast<int32_t>(CmdTypes::ResetPos), {1});
    EXPECT_ANY_THROW(client.SetSnapshot(*snapshot));
    EXPECT_EQ(client.frameController, nullptr);
    client.addEntity(EntitySnapshot(), true);
    EXPECT_EQ(client.world().getEntityCount(), 0);
}

// An entity that is there already is not replaced.
TEST_F(BattleSnapshotTest, EntitiesJoinOnce) {
    const auto flag = std::make_shared<Flag>(1, server.world()),
               other = std::make_shared<Flag>(1, server.world());
    client.addEntity(*roundTrip(EntitySnapshot(flag)), true);
    flag->setPos({2, 0, 0});
    const LogCapture log;
    // The flag has moved by now, but the client keeps its copy at the origin and just logs the
    // second arrival.
    client.addEntity(EntitySnapshot(flag), true);
    EXPECT_EQ(client.world().findEntity(flag->getUid())->getPos(), Vector3());
    EXPECT_EQ(log.lines(), std::vector{format("Entity dup {0} Flag", flag->getUid())});

    const auto filter = BattleSimulation::filterAddEntity;
    // A filter that returns true keeps the entity out. All battles share it, so the old one is put
    // back before the next entity is added.
    BattleSimulation::filterAddEntity = [](const Entity&) { return true; };
    client.addEntity(EntitySnapshot(other), true);
    BattleSimulation::filterAddEntity = filter;
    EXPECT_EQ(client.world().getEntityCount(), 1);
    client.addEntity(EntitySnapshot(other), true);
    EXPECT_EQ(client.world().getEntityCount(), 2);
}

} // namespace
} // namespace game
