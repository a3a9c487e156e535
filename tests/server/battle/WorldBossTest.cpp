// The boss of the whole world, whom anybody may fight for a while.
#include <memory>
#include <set>
#include <utility>
#include <vector>

#include "battle/monsters/Monster.h"
#include "battle/params/DungeonKinds.h"
#include "battle/world/BattleWorld.h"
#include "core/time/GameTime.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/kinds/WorldBossData.h"
#include "data/framework/Data.h"
#include "messages/battle/EnterBattle.h"
#include "messages/dungeons/WorldBoss.h"
#include "tests/server/battle/TwoFighters.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"

namespace game {
namespace {

using namespace NetMsg;

class WorldBoss : public TwoFighters {};

TEST_F(WorldBoss, StaysAsLongAsPlayersSee) {
    WorldBoss_Enter enter;
    enter.dungeonId = "StoneCircle";
    anna.ask(enter);
    anna.ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(anna.client);
    ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 60));
    ready(anna);
    ASSERT_TRUE(fights(anna, 20));
    // The cast to a reference throws if the field had started another kind of battle, so the test
    // fails here and not later with wrong times.
    const auto& battle = dynamic_cast<WorldBossBattleParam&>(*anna.there().battle->simulation.param);
    const int64_t end = battle.battleStartTick + GameTime::SecondToTicks(WorldBossData::BATTLE_DURATION);
    // The division drops the rest of a second, so one is added to get past the end: with two and a
    // half seconds left it gives 2, and 3 are skipped.
    skipSeconds((end - GameTime::GetGameTick()) / GameTime::TicksPerSec + 1);
    TestEngine::frames(2);
    EXPECT_TRUE(course(anna).isOver());
}

TEST_F(WorldBoss, PaysRanksToo) {
    auto& row = changeable(*Data::FieldRewardTable()->Get(FieldIdWithDifficulty{"StoneCircle", 0}));
    row.rankRewards = {{10, "Raid_Ten"}, {1, "Raid_First"}}; // 5 and 10 topazes
    lead("StoneCircle");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    TestHero::wait(12);
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    ASSERT_TRUE(fights(anna, 20));
    Monster& boss = *anna.there().battle->world().findBoss();
    const auto topazOf = [](const TestHero& hero) { return hero.theirs().getPoint(RewardType::Topaz); };
    // The gap between the two is measured, so whatever both are paid alike cancels out. Anna hits
    // for 300 and is first with 10 topazes, Bert hits for 200 and gets the 5 for ranks up to 10,
    // which widens the gap by 5.
    const auto before = topazOf(anna) - topazOf(bert);
    course(anna).hit(anna.there().needUnit(), boss, 300);
    course(anna).hit(bert.there().needUnit(), boss, 200);
    course(anna).end(BattleRules::characterSide);
    EXPECT_EQ(topazOf(anna) - topazOf(bert), before + 5);
}

TEST_F(WorldBoss, CrowdsBeginOnFreeGround) {
    std::vector<std::unique_ptr<TestPlayer>> others;
    for (const char* const name : {"Ada", "Ben", "Cid", "Dora", "Eli", "Fay", "Gus", "Hal"})
        others.push_back(std::make_unique<TestPlayer>(game, name, "Crusader", 20));
    for (const auto& each : others) {
        // The same last number for the eight brings them into one battle, where they compete for
        // the same ground.
        each->there().goTo("StoneCircle", {}, 7);
        each->ask(EnterBattleState());
    }
    const FieldBattle& there = *others[0]->there().battle;
    const Heard<AreaPreparedNotify> prepared(others[0]->client);
    ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 20));
    // Two who stand on the same spot fall together into one entry, so fewer than eight places mean
    // that one was given twice. Height is left out: one hero above another counts as the same
    // place.
    std::set<std::pair<float, float>> places;
    for (const auto& each : prepared.all[0].positions) {
        EXPECT_TRUE(there.world().isMovable(each->pos.pos)) << each->pos.pos.x;
        places.emplace(each->pos.pos.x, each->pos.pos.z);
    }
    EXPECT_EQ(places.size(), others.size());
}

} // namespace
} // namespace game
