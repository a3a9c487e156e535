// Areas that are won by tasks: the server sees to it that they are done.
#include <algorithm>

#include <gtest/gtest.h>

#include "battle/monsters/Monster.h"
#include "data/field/FieldData.h"
#include "data/field/FieldTable.h"
#include "data/field/points/AreaData.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTask.h"
#include "messages/battle/Areas.h"
#include "messages/battle/EnterBattle.h"
#include "messages/dungeons/QuestDungeon.h"
#include "messages/quests/QuestLog.h"
#include "server/Player.h"
#include "server/battle/BattleDeeds.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"

namespace game {
namespace {

using namespace NetMsg;

// Brings the hero into the field and returns once the fight is on. The area can be started only
// after the server has announced it as prepared, hence the wait between the two requests. A failed
// ASSERT leaves just this function, and the calling test goes on.
void begin(TestHero& hero, const FieldData& field) {
    hero.there().goTo(field.id);
    hero.there().pushWaiting();
    hero.ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(hero.client);
    ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 3));
    NetMsgExtension::Request(StartArea(), hero.client);
    ASSERT_TRUE(TestHero::play([&] { return hero.there().battle->course->isFighting(); }, 10));
}

TEST(AreaTasks, AreCountedByTheServer) {
    TestEngine engine;
    TestGame game;
    TestHero hero(game, "Hunter", "Crusader", 30);
    const FieldData& field = *Data::FieldTable()->Get("TrainingGround");
    ASSERT_EQ(field.areas.size(), 2u);
    // The field belongs to the data table and not to the test, so the tasks are put in before the
    // battle begins and cleared at the end.
    auto& tasks = field.areas[0]->tasks.edit();
    // Both tasks want the same race, and a kill counts for one of them at a time: 2 + 1 makes
    // three kills. If each kill counted for both, the area would be won after the second, and the
    // check before the third would fail.
    for (const int32_t wolves : {2, 1}) {
        tasks.push_back(std::make_shared<QuestTask>());
        tasks.back()->type = QuestTaskType::HuntMonster;
        tasks.back()->raceTypes = {RaceType("Wolf")};
        tasks.back()->reqValue = wolves;
    }
    begin(hero, field);
    const Heard<AreaEndedNotify> ended(hero.client);
    const Heard<UpdateQuestNotify> news(hero.client);
    // Either sign is enough, so a win is noticed whether the client was told of the area's end or
    // the course is over.
    const auto isWon = [&] { return !ended.all.empty() || hero.there().battle->course->isOver(); };

    EndAreaRequest claim;
    claim.area = field.areas[0]->area;
    // The client claims the end of the area by itself. The server must not take its word for it
    // while the tasks are open.
    NetMsgExtension::Request(claim, hero.client);
    TestHero::wait(0.5f);
    EXPECT_FALSE(isWon()) << "he has done nothing";
    // The same wolf serves for all three deeds, as the tasks count the reported kills and not
    // different monsters.
    const Monster& wolf = *hero.nearest("Wolf");
    for (int i = 0; i < 3; ++i) {
        EXPECT_FALSE(isWon());
        BattleDeeds::kill(hero.there(), wolf, false);
        TestHero::wait(0.2f);
    }
    EXPECT_TRUE(isWon());
    EXPECT_EQ(news.all.size(), 3u) << "his client follows them";
    tasks.clear();
}

// As floors of a dungeon, between which there is no way.
TEST(AreaTasks, AreWaitingAtThePlaceOfTheArea) {
    TestEngine engine;
    TestGame game;
    TestHero hero(game, "Hunter", "Crusader", 30);
    const FieldData& field = *Data::FieldTable()->Get("TrainingGround");
    // The old place is copied before it is overwritten, and put back at the end, since the field
    // is shared data.
    const Vec3 upstairs{20, 0, 18}, before = *field.areas[1]->pos;
    field.areas[1]->pos = upstairs;
    begin(hero, field);
    // Listens only from here on, after begin() has used up the notice of the first area. What
    // arrives now is about the second one.
    const Heard<AreaPreparedNotify> prepared(hero.client);
    BattleDeeds::kill(hero.there(), *hero.nearest("Wolf"), false);
    EXPECT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 20));
    // The hero may stand a little beside the spot, but the place kept for his side must be exactly
    // that of the area.
    EXPECT_LT(Vector3::Distance(hero.there().unit()->getPos(), upstairs.ToVector3()), 2);
    EXPECT_EQ(hero.there().battle->placeOf(BattleRules::characterSide).pos, upstairs.ToVector3())
        << "for who falls or comes later";
    field.areas[1]->pos = before;
}

// The player has seen a clock run down to 0.
TEST(AreaTasks, AreLostWhenTheTimeIsOver) {
    TestEngine engine;
    TestGame game;
    TestHero hero(game, "Hunter", "Crusader", 30);
    const auto fields = Data::FieldTable()->GetAll();
    const auto isForQuests = [](const FieldData* each) { return each->type == BattleType::QuestDungeon; };
    const auto dungeon = std::ranges::find_if(fields, isForQuests);
    ASSERT_NE(dungeon, fields.end());
    const auto area = std::make_shared<AreaData>();
    area->limittime = 5;
    // The dungeon gets a single area without tasks, so that its time limit of 5 decides the
    // outcome.
    changeable(**dungeon).setAreas(std::vector{area});
    // Set up before the battle begins, so that a result that came too early would be caught as
    // well.
    const Heard<QuestDungeon_Result::Result> results(hero.client);
    begin(hero, **dungeon);
    // After 4 of the 5 there must be no result yet; 2 more make 6, and the time is over.
    TestHero::wait(4);
    EXPECT_TRUE(results.all.empty());
    TestHero::wait(2);
    ASSERT_FALSE(results.all.empty());
    // Running out of time is a defeat, so the win goes to the monsters.
    EXPECT_EQ(results.all[0].winTeamFlag, BattleRules::monsterSide);
}

} // namespace
} // namespace game
