/*
 * Checks where a skill's warp operation puts a unit and which units its summon operation
 * announces. The warp tables call OperationSteps::procWarpOp directly and read the position,
 * duration and speed that come back; a null result means that the unit stays. The other tests
 * strike or start a battle through the SkillBattle fixture, then look at what was told about
 * caster and target or at onSummonMonster. That event hands over a finished MonsterInfo and a
 * place, and it is the listener who may create the unit.
 */
#include "battle/skills/OperationSteps.h"
#include "data/characters/ChrTable.h"
#include "data/skills/SkillTable.h"
#include "data/skills/WarpInfo.h"
#include "records/units/MonsterInfo.h"
#include "tests/battle/skills/SkillBattle.h"
#include "tests/support/battle/DrawnField.h"

namespace game {
namespace {

using enum MonsterWarpType;

class WarpAndSummon : public SkillBattle {};

TEST_F(WarpAndSummon, UnitsMoveAsTheOperationSays) {
    const DrawnField field({"0000000000000000", "0000000000000000", "0010000000000000"});
    BattleWorld world(field.data);
    Monster mover(world);
    // Teleport ends dist short of the point: 11.5 - 1 = 10.5. A push goes dist away from the point
    // and derives its speed, 4 / 0.5 = 8. A pull ends dist from the point and derives its
    // duration: 13.5 to 3.5 at speed 10 takes 1. Dashes go dist toward or away from the point and
    // keep the duration and speed they were given.
    const struct {
        const char* what;
        MonsterWarpType type;
        float from, point, dist, duration, speed;
        // The field is 16 cells wide, so a push from 12.5 by 9 is held at the centre of the last
        // cell, 15.5, while its speed still counts the full distance, 9 / 0.5 = 18. A push without
        // duration gets speed 0, and a pull without speed gets a duration of 0.001.
        float x, expectedDuration, expectedSpeed; // below 0 when it stays
    } cases[] = {{"teleport next to it", Teleport, 1.5f, 11.5f, 1, 0.2f, 3, 10.5f, 0.2f, 3},
                 {"push", Push, 3.5f, 1.5f, 4, 0.5f, 0, 7.5f, 0.5f, 8},
                 {"push out of the world", Push, 12.5f, 1.5f, 9, 0.5f, 0, 15.5f, 0.5f, 18},
                 {"push without time", Push, 3.5f, 1.5f, 4, 0, 0, 7.5f, 0, 0},
                 {"pull", Pull, 13.5f, 1.5f, 2, 0, 10, 3.5f, 1, 10},
                 {"pull what is near", Pull, 3, 1.5f, 2, 0, 10, -1, 0, 0},
                 {"pull at once", Pull, 13.5f, 1.5f, 2, 0, 0, 3.5f, 0.001f, 0},
                 {"dash", Dash, 5.5f, 9.5f, 3, 0.25f, 12, 8.5f, 0.25f, 12},
                 {"dash back", BackDash, 5.5f, 9.5f, 3, 0.25f, 12, 2.5f, 0.25f, 12},
                 {"dash back out of the world", BackDash, 2.5f, 9.5f, 9, 0.25f, 12, 0.5f, 0.25f, 12},
                 {"nothing", None, 2.5f, 9.5f, 9, 0.25f, 12, -1, 0, 0}};
    for (const auto& [what, type, from, point, dist, duration, speed, x, newDuration, newSpeed] : cases) {
        mover.init(wolf.getInfo(), 0, {from, 0, 0.5f}, 0);
        SkillWarpOpData op;
        op.warpType = type;
        op.dist = dist;
        op.duration = duration;
        op.speed = speed;
        op.actionPenaltyDelay = 0.75f;
        int32_t draws = 0;
        const auto warp = OperationSteps::procWarpOp(skill, draws, mover, {point, 0, 0.5f}, op);
        // The pull from 3 to 1.5 starts 1.5 away, already nearer than its dist of 2, so there is
        // no warp.
        ASSERT_EQ(warp != nullptr, x >= 0) << what;
        if (!warp) continue;
        EXPECT_NEAR(warp->warpPos.x, x, 1e-4) << what;
        EXPECT_FLOAT_EQ(warp->duration, newDuration) << what;
        EXPECT_FLOAT_EQ(warp->speed, newSpeed) << what;
        EXPECT_EQ(warp->actionDelay, 0.75f);
    }
}

TEST_F(WarpAndSummon, WallsStopAPushButNoDash) {
    const DrawnField field({"0000010000"});
    BattleWorld world(field.data);
    Monster mover(world);
    mover.init(wolf.getInfo(), 0, {2.5f, 0, 0.5f}, 0);
    // The point lies at 0.5, so both types move the unit from 2.5 to larger x, with the wall in
    // the cell from 5 to 6. The push by 6 halts at 4.5, the last free cell before it; the back
    // dash reaches 8.5 beyond it.
    const std::tuple<MonsterWarpType, float, float> cases[] = {
        {Push, 6, 4.5f}, {BackDash, 6, 8.5f}, {BackDash, 3, 5.5f}}; // the last one ends in the wall
    for (const auto& [type, dist, x] : cases) {
        SkillWarpOpData op;
        op.warpType = type;
        op.dist = dist;
        op.duration = 1;
        int32_t draws = 0;
        EXPECT_EQ(OperationSteps::procWarpOp(skill, draws, mover, {0.5f, 0, 0.5f}, op)->warpPos.x, x);
    }
}

TEST_F(WarpAndSummon, TheCasterMovesWithItsOwnOperation) {
    row->oper0->warpOp.edit().warpType = Teleport;
    row->oper0->warpOp.edit().targetType = MonsterWarpTargetType::Self;
    row->oper0->warpOp.edit().duration = 0.5f;
    strike();
    EXPECT_NE(told->toSelf.warpInfo, nullptr);
    EXPECT_EQ(told->toTarget.warpInfo, nullptr);
    row->oper0->warpOp.edit().targetType = MonsterWarpTargetType::Target;
    // Drops the warp of the first strike, so that the null check below speaks of the second one.
    told->toSelf = {};
    strike();
    EXPECT_EQ(told->toSelf.warpInfo, nullptr);
    EXPECT_NE(told->toTarget.warpInfo, nullptr);
}

TEST_F(WarpAndSummon, SummonsInTurn) {
    auto chr = std::make_unique<ChrData>();
    chr->id = RaceType("Bat");
    chr->raceGroupType = MonsterRaceGroupType::Animal;
    registry.addTable<ChrTable>().Add(std::move(chr));
    wolf.getInfo()->raceType = RaceType("Wolf");
    wolf.getInfo()->level = 20;
    wolf.getInfo()->petName = "Rex";
    wolf.abilities.setAbility(MonsterAbilityType::IncreaseSummonHp, 0.5f);
    // Turned by 90 degrees, the pivots that lie 1, 2 and 3 ahead on z come out along x.
    wolf.setRot(90);
    row->rangePivotPosList = std::vector<Vec3>{{0, 0, 1}, {0, 0, 2}, {0, 0, 3}};
    SkillSummonOpData& op = row->oper0->summonOp.edit();
    op.raceTypes = std::vector{RaceType("Wolf"), RaceType("Ghost"), RaceType("Bat")};
    op.amount = 2;
    // Half of the caster's level 20, hence the 10 expected below.
    op.level = Amount::Rate(0.5f);
    op.attackBuf = Amount::Rate(0.25f);

    std::vector<std::shared_ptr<MonsterInfo>> units;
    std::vector<float> places;
    battle.world.events.onSummonMonster.add([&](Monster&, const auto& info, Skill&, const SkillOperation&,
                                                const SkillSummonOpData&, const Vector3& pos, int32_t) {
        units.push_back(info);
        places.push_back(pos.x);
    });
    strike();
    // Three races taken twice make six tries, and the two ghosts fall out because ChrTable has no
    // row for them.
    ASSERT_EQ(units.size(), 4u) << "nobody knows a ghost";
    // A skipped ghost uses up no pivot: wolf, bat and wolf take the three places, and the fourth
    // unit starts again at the first.
    EXPECT_THAT(places, testing::ElementsAre(1.5f, 2.5f, 3.5f, 1.5f));
    // A unit of the caster's own race takes over its pet name but gets an id of its own; the bat
    // is built from its ChrTable row.
    EXPECT_EQ(units[0]->petName, "Rex");
    EXPECT_NE(units[0]->Id, wolf.getUid());
    EXPECT_EQ(units[1]->raceType, RaceType("Bat"));
    EXPECT_EQ(units[1]->raceGroup, MonsterRaceGroupType::Animal);
    for (const auto& unit : units) {
        EXPECT_EQ(unit->level, 10);
        ASSERT_EQ(unit->staticBufs.size(), 3u);
        EXPECT_EQ(unit->staticBufs[0].amount, Amount::Rate(0.5f));
        // The attack rate arrives as flat points: 0.25 of 100 is 25.
        EXPECT_EQ(unit->staticBufs[2].amount, Amount::Point(25));
    }

    op.summonToMulti = true;
    // The bear stands in the list twice and counts twice: two targets with four units each bring 8
    // more, 4 + 8 = 12.
    Skill::Targets targets{&bear, &bear};
    skill.executeOperation(1, nullptr, wolf, *row->oper0, 0, SkillTarget(bear), targets, {});
    EXPECT_EQ(units.size(), 12u);
    battle.world.isServer = false;
    strike();
    EXPECT_EQ(units.size(), 12u);
}

TEST_F(WarpAndSummon, ATwinThatArrivesBringsNoTwinOfItsOwn) {
    auto chr = std::make_unique<ChrData>();
    chr->id = RaceType("Wolf");
    registry.addTable<ChrTable>().Add(std::move(chr));
    auto start = std::make_unique<SkillData>();
    start->raceType = RaceType("Wolf");
    start->skillType = 1;
    start->triggerType = MonsterSkillTriggerType::OnBattleStarted;
    start->oper0 = operation({});
    start->oper0->summonOp.edit().raceTypes = std::vector{RaceType("Wolf")};
    start->oper0->summonOp.edit().amount = 2;
    SkillTable& skills = registry.addTable<SkillTable>();
    skills.Add(std::move(start));
    skills.OnPostLoadData(true);

    int arrived = 0;
    battle.world.events.onSummonMonster.add([&](Monster&, const auto& info, Skill&, const SkillOperation&,
                                                const SkillSummonOpData&, const Vector3& pos, int32_t side) {
        // If twins did summon, each arrival would bring more arrivals; the limit of 10 lets such a
        // run end in a failed count instead of going on without end.
        if (++arrived < 10) battle.world.createMonster(info, side, pos, 0, nullptr);
    });
    auto info = std::make_shared<MonsterInfo>();
    info->raceType = RaceType("Wolf");
    info->skillInfos = std::vector<Maybe<MonsterSkillInfo>>(1, MonsterSkillInfo());
    info->skillInfos.edit()[0].edit().skillType = 1;
    for (int i = 1; i <= 2; ++i) {
        // Resetting the info sets off the battle start skill again, so each round adds exactly two
        // arrivals.
        wolf.resetInfo(info);
        EXPECT_EQ(arrived, 2 * i);
    }
}

} // namespace
} // namespace game
