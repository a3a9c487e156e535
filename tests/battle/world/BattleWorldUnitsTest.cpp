/*
 * Checks what a world does with its units: making and copying them, declaring them dead, telling
 * whether a team is beaten, resolving skill targets and handing out commands. Units mostly come
 * from a test battle, which puts them into its world at once, while createMonster returns one that
 * has yet to be added. The tests then change position, health or type and ask the world again.
 */
#include <gmock/gmock.h>

#include "battle/commands/Cmd.h"
#include "battle/entities/IMonsterProxy.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/skills/SkillTarget.h"
#include "battle/world/DistDirEval.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

class BattleWorldUnitsTest : public testing::Test {
protected:
    // Stands before the battle, so it is set up first and torn down last.
    const TestRegistry registry;
    TestBattle battle;
    BattleWorld& world = battle.world;
};

TEST_F(BattleWorldUnitsTest, MadeUnitsGetTheirViewBeforeTheyJoin) {
    struct View : IMonsterProxy {};
    world.events.onCreateMonsterProxy = [](Monster& monster) { monster.setProxy(std::make_shared<View>()); };
    const auto info = std::make_shared<MonsterInfo>();
    info->Id = 7;
    Monster& owner = battle.add(Uid::PC);
    const auto unit = world.createMonster(info, 3, {1, 2, 3}, 90, &owner);
    EXPECT_NE(unit->getProxy<View>(), nullptr);
    EXPECT_EQ(unit->owner(), &owner);
    // The unit would have uid 7, taken from its info, but it is not in the world until someone
    // adds it.
    EXPECT_EQ(world.findMonster(7), nullptr);

    // A copy shares the info and takes over the team, while position and owner are not carried
    // along. The original belongs to the knight, the copy to nobody.
    const auto copy = world.createMonster(*unit, {4, 5, 6}, 0);
    EXPECT_NE(copy->getProxy<View>(), nullptr);
    EXPECT_EQ(copy->getInfo(), info);
    EXPECT_EQ(copy->teamFlag, 3);
    EXPECT_EQ(copy->getPos(), Vector3(4, 5, 6));
    EXPECT_EQ(copy->ownerId(), 0u);
}

TEST_F(BattleWorldUnitsTest, TheServerDecidesWhoIsDead) {
    Monster& wolf = battle.add();
    Monster& pet = battle.add();
    Monster& knight = battle.add(Uid::PC);
    pet.getInfo()->monsterType = MonsterType::Pet;
    // Just the wolf gets true as the last argument and is dead at once. The pet is marked as dead
    // by the server, yet still counts as alive.
    for (Monster* const unit : {&wolf, &pet, &knight}) world.deadFromServer(*unit, false, unit == &wolf);
    EXPECT_TRUE(wolf.IsDead());
    EXPECT_FALSE(world.isAlive(wolf));
    EXPECT_TRUE(world.isAlive(pet));
    EXPECT_TRUE(pet.isServerDead);
    // How long a unit is kept depends on what it is: 5 for the wolf, 1 for a pet and -1 for a
    // player's unit.
    EXPECT_EQ(wolf.getSpawnKeepDuration(), 5);
    EXPECT_EQ(pet.getSpawnKeepDuration(), 1);
    EXPECT_EQ(knight.getSpawnKeepDuration(), -1);
}

TEST_F(BattleWorldUnitsTest, ATeamIsDeadWithoutItsOwnUnits) {
    Monster& wolf = battle.add(Uid::AI, "", 1, 1);
    Monster& boss = battle.add(Uid::Boss | Uid::AI, "", 1, 2);
    // Neither a pet nor a summoned unit keeps its team alive. Both still live when the wolf's
    // health drops to 0, and team 1 counts as dead.
    battle.add(Uid::AI, "", 1, 1).getInfo()->monsterType = MonsterType::Pet;
    battle.add(Uid::AI, "", 1, 1).setSummonSkill("call");
    EXPECT_FALSE(world.isAllDead(1));
    wolf.setCurHp(0);
    EXPECT_TRUE(world.isAllDead(1));
    EXPECT_FALSE(world.isAllDead(2));
    EXPECT_EQ(world.findBoss(), &boss);
}

TEST_F(BattleWorldUnitsTest, TargetsFollowTheirUnitUntilItLeaves) {
    Monster& wolf = battle.add();
    wolf.setPos({1, 0, 1});
    const SkillTarget target(wolf);
    const auto read = roundTrip(target);
    wolf.setPos({2, 0, 2});
    // The cast gives both pointers the same type, which the braced list needs.
    for (const SkillTarget* const each : {&target, const_cast<const SkillTarget*>(read.get())}) {
        EXPECT_EQ(each->getMonster(world), &wolf);
        EXPECT_EQ(each->getPos(world), Vector3(2, 0, 2));
    }
    world.removeEntity(wolf.getUid());
    for (const SkillTarget* const each : {&target, const_cast<const SkillTarget*>(read.get())}) {
        // A target finds its unit through the world each time, so one that was read back works
        // like the original. Once the unit is gone, the position from when the target was made is
        // used, 1,0,1, and not the last one seen.
        EXPECT_EQ(each->getMonster(world), nullptr);
        EXPECT_EQ(each->getPos(world), Vector3(1, 0, 1)) << "where it was aimed at";
    }
    EXPECT_EQ(SkillTarget::None.getMonster(world), nullptr);
    EXPECT_TRUE(SkillTarget(nullptr).IsNone());
    EXPECT_EQ(roundTrip(SkillTarget(Vector3(3, 4, 5)))->pos, Vector3(3, 4, 5));
}

TEST_F(BattleWorldUnitsTest, ADirectedActionTakesWhoIsNearAndStraightAhead) {
    std::vector<Monster*> units;
    for (const Vector3& pos : {Vector3{-3, 0, 0}, {0, 0, 6}, {9, 0, 0}}) {
        units.push_back(&battle.add());
        units.back()->setPos(pos);
    }
    DistDirEval eval;
    eval.maxDist = 10;
    // Direction outweighs distance: to the right the unit 9 away is taken, though another stands 3
    // away behind.
    for (const auto& [dir, chosen] :
         {std::pair(Vector3::right, 2), {Vector3::forward, 1}, {Vector3::left, 0}}) {
        eval.dir = dir;
        EXPECT_EQ(ContainerExtention::SelectOneOrderBy(units, eval), units[chosen]);
    }
}

TEST_F(BattleWorldUnitsTest, CommandsGoToTheirUnit) {
    struct Order : Cmd {
        CmdTypes type() const override { return CmdTypes::UseSkill; }
        std::string ToString() const override { return {}; }
        void apply(int64_t, BattleWorld&) override {}
        void doSync(ISynchronizer&) override {}
    };
    BattleSimulation simulation(nullptr, battle.field);
    const auto info = std::make_shared<MonsterInfo>();
    info->Id = 7;
    const auto unit = simulation.world().createMonster(info, 0, {}, 0, nullptr);
    simulation.world().addEntity(unit);
    const auto order = std::make_shared<Order>();
    // The matching uid comes last, since nothing here takes the command away from the unit again.
    for (const auto& [uid, taken] : {std::pair(0, false), {8, false}, {7, true}}) {
        order->monsterUid = uid;
        simulation.addCmd(order);
        EXPECT_EQ(unit->HasCmd(), taken) << uid;
    }
}

} // namespace
} // namespace game
