// What nobody gains by the way from floor to floor of the endless tower.
#include "core/time/GameTime.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/modes/InfTowerTable.h"
#include "messages/dungeons/BossDungeon.h"
#include "messages/dungeons/InfTower.h"
#include "server/GameServer.h"
#include "tests/server/unfair/UnfairRequests.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"

namespace game {
namespace {

using namespace NetMsg;

class UnfairClimbs : public UnfairRequests {};

TEST_F(UnfairClimbs, TheWayOutOfTheTowerEndsNoOtherBattle) {
    goInto("OgreHall");
    const Heard<BossDungeon_Result> ends(hero.client);
    NetMsgExtension::Request(InfTower_Exit(), hero.client);
    hero.wait(0.5f);
    EXPECT_TRUE(ends.all.empty());
}

// Whoever begins a floor is given some strength. It is gone when he turns back, or he would come for it in
// the middle of a hunt.
TEST_F(UnfairClimbs, TheTowerIsNoRemedy) {
    const auto health = [&] { return hero.there().unit()->getCurHpRatio(); };
    hero.travel("WolfMeadow");
    hero.there().unit()->setCurHp(1);
    hero.ask(InfTower_StartBattle());
    hero.ask(EnterBattleState());
    hero.wait(2);
    EXPECT_GT(health(), 0.25f);
    hero.travel("Village");
    EXPECT_LT(health(), 0.1f);
}

// A player could say that he is not ready until he is whole again, before each floor.
TEST_F(UnfairClimbs, NobodyRestsBetweenFloors) {
    goInto(Data::FieldTable()->infTowers[0]->id.get().c_str());
    hero.wait(3);
    Monster& unit = *hero.there().unit();
    unit.setCurHp(unit.getMaxHp() * 0.3f);
    hero.wait(60);
    EXPECT_NEAR(unit.getCurHpRatio(), 0.3f, 0.05f);
}

// A player could say that he is not ready until all his skills are, before each floor.
TEST_F(UnfairClimbs, NoSkillCoolsDownBetweenFloors) {
    goInto(Data::FieldTable()->infTowers[0]->id.get().c_str());
    hero.wait(3);
    NetMsgExtension::Request(StartArea(), hero.client);
    Course& course = *hero.there().battle->course;
    ASSERT_TRUE(TestHero::play([&] { return course.isFighting(); }, 10));
    Monster& unit = *hero.there().unit();
    unit.addCooltime(10, 30, false);
    course.endArea(BattleRules::characterSide);
    hero.wait(60);
    NetMsgExtension::Request(StartArea(), hero.client);
    ASSERT_TRUE(TestHero::play([&] { return course.isFighting(); }, 10));
    for (const Monster* const each : {&unit, hero.unit()}) {
        int64_t left = 0, all = 0;
        EXPECT_TRUE(each->getCooltime(10, left, all));
        EXPECT_NEAR(GameTime::ticksToSec(left), 30, 1);
    }
}

// A player would stand there until his time is over, and never see the next one.
TEST_F(UnfairClimbs, AFloorOfTheTowerWithoutMonstersIsWon) {
    auto& floor = changeable(*Data::InfTowerTable()->Get(1));
    floor.waves = {InfTowerWave(), InfTowerWave()};
    goInto(Data::FieldTable()->infTowers[0]->id.get().c_str());
    hero.wait(3);
    NetMsgExtension::Request(StartArea(), hero.client);
    const Heard<AreaEndedNotify> ends(hero.client);
    ASSERT_TRUE(TestHero::play([&] { return !ends.all.empty(); }, 10));
    EXPECT_EQ(ends.all[0].winTeamFlag, BattleRules::characterSide);
}

// Each week begins at the foot of the tower, also for somebody who has won a floor in the last one and leaves
// it in this one.
TEST_F(UnfairClimbs, NobodyBeginsTheWeekHighInTheTower) {
    hero.theirs().setInfTowerScore(2);
    goInto(Data::FieldTable()->infTowers[0]->id.get().c_str());
    hero.wait(3);
    skipDays(7);
    const Heard<InfTower_Result::Result> ends(hero.client);
    NetMsgExtension::Request(InfTower_Exit(), hero.client);
    hero.wait(0.5f);
    EXPECT_EQ(ends.all.size(), 1u);
    EXPECT_EQ(hero.theirs().infTower->GetCleared(), 0);
}

} // namespace
} // namespace game
