/*
 * Drives a BattleSimulation frame by frame on a clock set by hand and compares a text of what
 * happened with the expected one. The command, the entity and the handler below all append to the
 * fixture's one notes string, so the text shows the order within a frame as well as the game time:
 * first the commands that are due, then the entities, then the handlers. A test adds commands,
 * gives the battle its clock with start() and reads one frame() after the other.
 */
#include "battle/simulation/BattleSimulation.h"

#include <gtest/gtest.h>

#include "battle/commands/Cmd.h"
#include "battle/entities/Entity.h"
#include "battle/world/BattleWorld.h"
#include "data/field/FieldData.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

constexpr int64_t second = 10'000'000;

struct NotedCmd : Cmd {
    NotedCmd(std::string name, int64_t delay, std::string& notes, bool fails = false)
        : name(std::move(name)), notes(notes), fails(fails) {
        remainTick = delay;
    }
    CmdTypes type() const override { return CmdTypes::UseSkill; }
    std::string ToString() const override { return name; }
    void apply(int64_t now, BattleWorld&) override {
        notes += format("{0}@{1} ", name, now / second);
        // The note is written before the throw, so a command that fails still leaves its trace in
        // the text.
        if (fails) throw std::runtime_error(name);
    }
    void doSync(ISynchronizer&) override {}

    const std::string name;
    std::string& notes;
    const bool fails;
};

class BattleSimulationTest : public testing::Test {
protected:
    struct Handler : BattleSimulation::IHandler {
        explicit Handler(std::string& notes) : notes(notes) {}
        void onAdvance() override { notes += "handler "; }
        std::string& notes;
    };
    struct Walker : Entity {
        Walker(BattleWorld& world, std::string& notes) : Entity(world), notes(notes) {}
        EntityType entityType() const override { return EntityType::Flag; }
        uint64_t getUid() const override { return 1; }
        void update(float deltaTime, int64_t now) override {
            notes += format("{0}s@{1} ", deltaTime, now / second);
        }
        void onBattleEnd() override { notes += "end "; }
        std::string& notes;
    };

    BattleSimulationTest() {
        battle.addHandler(std::make_shared<Handler>(notes));
        battle.world().addEntity(std::make_shared<Walker>(battle.world(), notes));
    }
    void start(float timeScale = 1) {
        // The battle starts at 100 seconds of the clock, so at scale 1 a frame at 104 has the game
        // time 4.
        battle.frameController = std::make_unique<TimeFrameController>(100 * second, timeScale);
        battle.frameController->start();
    }
    void add(const char* name, int64_t delay, bool fails = false) {
        battle.addCmd(std::make_shared<NotedCmd>(name, delay, notes, fails));
    }
    // A frame at so many seconds of the game clock.
    std::string frame(int64_t at, float timeScale = 1) {
        clock.set({at * second});
        notes.clear();
        battle.update(timeScale);
        return notes;
    }

    std::string notes;
    TestClock clock{DateTimeOffset{0}};
    const FieldData field;
    BattleSimulation battle{nullptr, field};
};

TEST_F(BattleSimulationTest, RunsFromItsStartOnByItsOwnClock) {
    add("late", 5 * second);
    EXPECT_EQ(frame(200), "") << "no clock";
    EXPECT_EQ(battle.elapsedTicks(), -1);
    EXPECT_EQ(battle.calcElapsedTick(3), 3);
    start();
    EXPECT_EQ(frame(99), "") << "not yet";
    EXPECT_EQ(frame(104), "4s@4 handler ");
    EXPECT_EQ(frame(106), "late@6 2s@6 handler ") << "when it is due";
    EXPECT_EQ(frame(103), "0s@6 handler ") << "the game clock went back";
    // One second has passed since the frame at 103, and the factor given to update() makes 3 of
    // it: 6 + 3 = 9.
    EXPECT_EQ(frame(104, 3), "3s@9 handler ");
    battle.frameController->setTimeScale(0.5f);
    // The controller's own scale counts too: 4 seconds times 0.5 are 2, and 9 + 2 = 11.
    EXPECT_EQ(frame(108), "2s@11 handler ");
}

TEST_F(BattleSimulationTest, WhilePausedOnlyCommandsThatAreDueAreCarriedOut) {
    start();
    frame(101);
    EXPECT_EQ(battle.pause(-1), -1);
    add("now", -1);
    add("later", 2 * second);
    EXPECT_EQ(frame(110), "now@1 handler ");
    battle.resume();
    // Only the 2 seconds since the frame at 110 count. They take the game time from 1 to 3, when
    // the delayed command is due.
    EXPECT_EQ(frame(112), "later@3 2s@3 handler ") << "the pause is not caught up";
    EXPECT_EQ(battle.pause(3 * second), 115 * second);
    EXPECT_EQ(frame(114), "handler ");
    // The pause ran out at 115, yet this frame gets the whole 2 seconds since the one at 114.
    EXPECT_EQ(frame(116), "2s@5 handler ");
    battle.pause(0);
    EXPECT_EQ(frame(117), "1s@6 handler ");
}

TEST_F(BattleSimulationTest, ACommandThatFailsDoesNotComeAgain) {
    start();
    add("first", 0);
    add("broken", 0, true);
    add("third", 0);
    EXPECT_THROW(frame(101), std::runtime_error);
    EXPECT_EQ(notes, "first@1 broken@1 ");
    // The exception cut the frame before short: the third command stayed queued, and neither
    // entity nor handler had its turn.
    EXPECT_EQ(frame(102), "third@2 1s@2 handler ");
}

TEST_F(BattleSimulationTest, TheWorldDecidesWhoWins) {
    battle.setResult(2);
    EXPECT_TRUE(battle.isGameOver);
    EXPECT_EQ(battle.winTeamFlag, 2);
    battle.end();
    // Ending the battle puts -1 in place of the 2 that was set by hand.
    EXPECT_EQ(battle.winTeamFlag, -1);
    EXPECT_EQ(notes, "end ");
}

} // namespace
} // namespace game
