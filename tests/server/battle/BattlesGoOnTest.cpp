// Battles of several players when one of them loads slowly, leaves or says nothing.
#include <utility>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "messages/battle/EnterBattle.h"
#include "messages/dungeons/ExpDungeon.h"
#include "messages/dungeons/WorldBoss.h"
#include "messages/login/SelectTeam.h"
#include "messages/travel/Warps.h"
#include "server/accounts/Account.h"
#include "tests/server/battle/TwoFighters.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"

namespace game {
namespace {

using namespace NetMsg;

class BattlesGoOn : public TwoFighters {};

TEST_F(BattlesGoOn, WhoComesFirstAndGoesAtOnceEndsNoShowdownOfOthers) {
    lead("StormField");
    anna.ask(EnterBattleState());
    anna.travel("Village");
    // The battle Anna opened stands empty for 40. Bert has only been led there, and must still be
    // let in afterwards.
    TestHero::wait(40);
    bert.ask(EnterBattleState());
    EXPECT_EQ(bert.there().fieldId, "StormField");
}

TEST_F(BattlesGoOn, NobodyHoldsUpTheOthers) {
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"he says nothing", [] {}},
        {"he leaves",
         [&] {
             // He warps away and enters where he has arrived, so he is really in another place and
             // not just on his way.
             bert.ask(WarpToField());
             bert.ask(EnterBattleState());
         }},
        {"he loses his connection", [&] { bert.there().setAccount(nullptr); }}};
    // The cases share both heroes, so the lost connection has to be the last one: Bert has no
    // account after it and could not take part in another.
    for (const auto& [what, act] : cases) {
        lead("OgreHall");
        for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
        const Heard<AreaPreparedNotify> prepared(anna.client);
        ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 3)) << what;
        ready(anna);
        act();
        // Only Anna has said that she is ready. 40 is enough for the battle to stop waiting for
        // Bert.
        EXPECT_TRUE(fights(anna, 40)) << what;
        anna.travel("Village");
        // Bert goes home only if he is still in a battle with a course. After the cut there may be
        // no such player, and where he has warped to there may be no course.
        const Player* const left = game.server.findPlayer(bert.team->Id());
        if (left && left->battle->course) bert.travel("Village");
    }
}

// Somebody says nothing before each of its waves.
TEST_F(BattlesGoOn, NobodyHoldsThemUpAgain) {
    lead("TrainingGround");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(anna.client);
    // Before the first wave Bert may be waited for, so it has 40 to begin. Before the second one
    // it has only 5: who was silent once is not waited for again.
    for (const auto& [wave, seconds] : {std::pair(1u, 40.0f), std::pair(2u, 5.0f)}) {
        ASSERT_TRUE(TestHero::play([&] { return prepared.all.size() == wave; }, 5));
        ready(anna);
        ASSERT_TRUE(fights(anna, seconds)) << wave;
        // Ending the wave by hand brings the next one, whose message makes the count 2.
        course(anna).endArea(BattleRules::characterSide);
    }
}

// He has been late for the first wave, and is alone before the second one: nobody waits there but the wolves.
TEST_F(BattlesGoOn, AWaveWaitsForWhoIsAlone) {
    lead("TrainingGround");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(anna.client);
    ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 5));
    ready(anna);
    ASSERT_TRUE(fights(anna, 40));
    anna.travel("Village");
    // Anna has gone, so the course is reached through Bert now.
    course(bert).endArea(BattleRules::characterSide);
    // Unlike in the test above, the late one is the only one left. If he were passed over here as
    // well, the wave would begin before he is ready.
    EXPECT_FALSE(fights(bert, 10));
    ready(bert);
    EXPECT_TRUE(fights(bert, 10));
}

// A player comes and goes, so that somebody has always just arrived.
TEST_F(BattlesGoOn, NobodyKeepsThemFromBeginning) {
    WorldBoss_Enter enter;
    enter.dungeonId = "StoneCircle";
    anna.ask(enter);
    anna.ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(anna.client);
    int32_t frame = 0;
    // The condition does some work of its own: at every tenth call Bert enters and leaves again,
    // so the course sees a newcomer again and again while Anna waits.
    const auto begins = [&] {
        if (++frame % 10 == 0) {
            NetMsgExtension::Request(enter, bert.client);
            NetMsgExtension::Request(EnterBattleState(), bert.client);
            NetMsgExtension::Request(WarpToField(), bert.client);
        }
        return !prepared.all.empty();
    };
    EXPECT_TRUE(TestHero::play(begins, 60));
}

// Five minutes for both waves, in which the clock stands still from the one to the other.
TEST_F(BattlesGoOn, ADungeonLastsAsLongAsTheirClockSays) {
    anna.there().goTo("TrainingGround", {}, room);
    anna.there().pushWaiting();
    anna.ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(anna.client);
    // 200 is less than the 300 of five minutes, so the first wave goes on. With 110 more it is
    // 310, and the dungeon is over in the second one.
    for (const int64_t seconds : {200, 110}) {
        const std::size_t wave = prepared.all.size();
        ASSERT_TRUE(TestHero::play([&] { return prepared.all.size() > wave; }, 10));
        ready(anna);
        ASSERT_TRUE(fights(anna, 20));
        // She must not fall while time is skipped, or the course could end by that and not by its
        // clock.
        anna.there().unit()->immortal = true;
        skipSeconds(seconds);
        TestEngine::frames(2);
        EXPECT_EQ(course(anna).isOver(), seconds == 110);
        // Without monsters the wave is won, and the next pass waits for the message of the second
        // one.
        for (Entity& each : anna.there().battle->world().getEntities()) {
            Monster* const unit = each.asMonster();
            if (unit && unit->teamFlag == BattleRules::monsterSide) unit->setCurHp(0);
        }
    }
}

// A player fights elsewhere when he is called back to his friends, who have just left.
TEST_F(BattlesGoOn, AlsoWhenNobodyCanLeadHomeWhoIsLate) {
    const uint64_t account = bert.there().account->id;
    lead("Rift");
    // He is cut before Anna enters, so that his return leaves him with a way to her battle.
    bert.there().setAccount(nullptr);
    TestHero back(game, "Bert", "Crusader", 10, account);
    anna.ask(EnterBattleState());
    ASSERT_TRUE(TestHero::play([&] { return course(anna).hasBegun(); }, 60));
    back.travel("WolfMeadow");
    const Player& there = back.there();
    ASSERT_TRUE(TestHero::play(
        [&] {
            // He strikes until the server counts him as being in a fight, for that is what may
            // keep him from being led away.
            back.attack(*back.nearest("Wolf"));
            return there.battle->isDisturbed(there);
        },
        30));
    // Choosing his team again calls him back to the Rift while he is fighting in the meadow.
    SelectTeam again;
    again.teamId = back.team->Id();
    back.ask(again);
    anna.there().goHome();
    // An empty answer means that she was not refused: what goes wrong with Bert must not reach her
    // request.
    EXPECT_EQ(anna.refused(EnterBattleState()), "");
    EXPECT_EQ(there.fieldId, "WolfMeadow") << "nor does he leave his fight by that";
}

TEST_F(BattlesGoOn, WhoComesLateHearsWhereItStands) {
    lead("OgreHall");
    anna.ask(EnterBattleState());
    TestHero::wait(35); // longer than anybody is waited for
    ready(anna);
    ASSERT_TRUE(fights(anna, 10));
    // Made before Bert enters, as the message may come together with his entry.
    const Heard<AreaStartedNotify> started(bert.client);
    bert.ask(EnterBattleState());
    // The fight has long begun, so within 1 the message can only be the one that tells a latecomer
    // about it.
    ASSERT_TRUE(TestHero::play([&] { return !started.all.empty(); }, 1));
    EXPECT_EQ(bert.there().battle, anna.there().battle);
}

// The course of the proving ground, which has no other one.
class Broken : public Course {
public:
    static inline bool isBroken = false; // other tests come there, too

private:
    void abandoned() override {
        // The flag is cleared before the throw, so it fails just once, and the next course of this
        // kind can end.
        if (std::exchange(isBroken, false)) throw Exception("It cannot end");
    }
};
// Built with the other static objects of the program, so this course is there for its other tests
// as well.
const Courses broken(BattleType::Test, Courses::make<Broken>);

TEST_F(BattlesGoOn, OneThatCannotEndHoldsUpNoOthers) {
    const auto enter = [](TestHero& hero, const char* field) {
        hero.there().goTo(field, {}, room);
        hero.there().pushWaiting();
        hero.ask(EnterBattleState());
        return hero.there().battle->simulation.id();
    };
    Broken::isBroken = true;
    enter(anna, "ProvingGround");
    // If the failing course stopped the server from ending the others, Bert's battle would remain,
    // and his second entry would find this number again.
    const uint64_t first = enter(bert, "TrainingGround");
    for (TestHero* const each : {&anna, &bert}) each->there().goHome();
    // Time for the server to deal with both empty battles.
    TestEngine::frames(2);
    EXPECT_NE(enter(bert, "TrainingGround"), first);
}

// Some skills answer a dodge or a blow by chance. Clients draw it too, by the battle's seed.
TEST_F(BattlesGoOn, ChanceIsNotTheSameInEach) {
    // Both are the same field in different channels, and the first number of each is compared. The
    // same seed would give the same one.
    const auto draw = [this](uint64_t channel) {
        return game.server.battle("WolfMeadow", channel).world().getRandom().NextDouble();
    };
    EXPECT_NE(draw(0), draw(1));
}

// One player still reads the result of a battle while the other begins the next one.
TEST_F(BattlesGoOn, ADecidedBattleTakesNobody) {
    lead("TrainingGround");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    TestHero::wait(2);
    course(anna).end(BattleRules::characterSide);
    anna.travel("Village");
    anna.there().goTo("TrainingGround", {}, room);
    anna.there().pushWaiting();
    anna.ask(EnterBattleState());
    // Both battles still exist, each with a player inside, so different addresses do mean
    // different battles.
    EXPECT_NE(anna.there().battle, bert.there().battle);
    TestHero::wait(2);
    ready(anna);
    // The new one must also begin without Bert, who is still in the old one.
    EXPECT_TRUE(fights(anna, 10));
}

TEST_F(BattlesGoOn, TimeRunsOut) {
    lead("TrainingGround");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    TestHero::wait(2);
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    ASSERT_TRUE(fights(anna, 10));
    const Heard<ExpDungeon_Result::Result> results(anna.client);
    // Nobody may win or fall before the time is over, so the monsters lose their brains.
    for (Entity& each : anna.there().battle->world().getEntities()) {
        if (Monster* const unit = each.asMonster()) unit->setBrain(nullptr);
    }
    // 295 is just below the five minutes and brings no result. With 10 more it is 305, and there
    // has to be exactly one.
    TestHero::wait(295);
    EXPECT_TRUE(results.all.empty());
    TestHero::wait(10);
    ASSERT_EQ(results.all.size(), 1u);
    // Time that runs out counts as a victory of the monsters.
    EXPECT_EQ(results.all[0].winTeamFlag, BattleRules::monsterSide);
}

} // namespace
} // namespace game
