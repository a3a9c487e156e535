// Battles of several players when one of them loads slowly, leaves, loses his connection or says nothing.
#include <gtest/gtest.h>

#include <array>
#include <utility>

#include "battle/monsters/Monster.h"
#include "battle/params/DungeonKinds.h"
#include "battle/world/BattleWorld.h"
#include "core/text/Format.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/characters/presets/MonsterPresetTable.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/WorldBossData.h"
#include "data/framework/Data.h"
#include "data/modes/InfTowerTable.h"
#include "data/parameters/GameParameters.h"
#include "messages/arena/Arena.h"
#include "messages/base/ServerError.h"
#include "messages/battle/Areas.h"
#include "messages/battle/EnterBattle.h"
#include "messages/dungeons/ExpDungeon.h"
#include "messages/dungeons/WorldBoss.h"
#include "messages/login/SelectTeam.h"
#include "messages/login/Teams.h"
#include "messages/moba/MobaEvents.h"
#include "messages/store/BuyItem.h"
#include "messages/travel/Warps.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Tickets.h"
#include "server/battle/ways/WaysBack.h"
#include "server/subjects/contests/ArenaHistory.h"
#include "server/subjects/contests/MatchRooms.h"
#include "server/subjects/contests/WeeklyRanking.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/battle/Scratch.h"

namespace game {
namespace {

using namespace NetMsg;

constexpr uint64_t room = uint64_t{1} << 40;

class BattlesGoOn : public testing::Test {
protected:
    void lead(const char* field) { // both, who are on their way then
        for (TestHero* const each : {&anna, &bert}) {
            each->there().goTo(field, {}, room);
            each->there().pushWaiting();
        }
    }
    void openRift() { // by Anna's ticket, for both
        const auto ticket = itemNumber("Ticket_ChaosDungeon");
        anna.theirs().inventory.addMaterial(ticket, 1);
        lead("Rift");
        Tickets::useThing(anna.there(), ItemType{ticket});
    }
    static void ready(const TestHero& hero) { NetMsgExtension::Request(StartArea(), hero.client); }
    static bool fights(const TestHero& hero, float seconds) {
        return TestHero::play([&] { return hero.there().battle->course->isFighting(); }, seconds);
    }
    // Whether he has come to its first floor, and fights.
    static bool beginsTower(TestHero& hero) {
        hero.there().goTo("TowerFloor1", {}, room);
        hero.there().pushWaiting();
        hero.ask(EnterBattleState());
        TestHero::wait(2);
        ready(hero);
        return fights(hero, 10);
    }
    static int32_t ratingOf(const TestHero& hero) {
        const auto& arena = hero.theirs().arena;
        return arena.present() ? arena->GetRating(TimeUtil::getGameWeek()) : ArenaTeamSchema::DefaultRating;
    }
    static Course& course(const TestHero& hero) { return *hero.there().battle->course; }
    static void loseTo(TestHero& winner, TestHero& loser, uint64_t itsRoom) {
        for (TestHero* const each : {&winner, &loser}) {
            each->there().goTo("DuelRing", {}, itsRoom);
            each->there().pushWaiting();
        }
        for (TestHero* const each : {&winner, &loser}) each->ask(EnterBattleState());
        course(winner).end(course(winner).sideOf(winner.team->Id()));
        for (TestHero* const each : {&winner, &loser}) each->travel("Village");
    }

    TestEngine engine;
    TestGame game;
    TestHero anna{game, "Anna", "Crusader", 10}, bert{game, "Bert", "Crusader", 10};
};

TEST_F(BattlesGoOn, WhoLoadsSlowlyHasNotLost) {
    lead("DuelRing");
    anna.ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(anna.client);
    TestHero::wait(15);
    EXPECT_TRUE(prepared.all.empty()) << "Bert is still on his way";
    bert.ask(EnterBattleState());
    ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 3));
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    EXPECT_TRUE(fights(anna, 10));
    EXPECT_FALSE(course(anna).isOver());
    EXPECT_EQ(ratingOf(bert), 1000);
}

TEST_F(BattlesGoOn, WhoComesFirstAndGoesAtOnceEndsNoShowdownOfOthers) {
    lead("StormField");
    anna.ask(EnterBattleState());
    anna.travel("Village");
    TestHero::wait(40);
    bert.ask(EnterBattleState());
    EXPECT_EQ(bert.there().fieldId, "StormField");
}

TEST_F(BattlesGoOn, NobodyHoldsUpTheOthers) {
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"he says nothing", [] {}},
        {"he leaves",
         [&] {
             bert.ask(WarpToField());
             bert.ask(EnterBattleState());
         }},
        {"he loses his connection", [&] { bert.there().setAccount(nullptr); }}};
    for (const auto& [what, act] : cases) {
        lead("OgreHall");
        for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
        const Heard<AreaPreparedNotify> prepared(anna.client);
        ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 3)) << what;
        ready(anna);
        act();
        EXPECT_TRUE(fights(anna, 40)) << what;
        anna.travel("Village");
        const Player* const left = game.server.findPlayer(bert.team->Id());
        if (left && left->battle->course) bert.travel("Village");
    }
}

// Somebody says nothing before each of its waves.
TEST_F(BattlesGoOn, NobodyHoldsThemUpAgain) {
    lead("TrainingGround");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(anna.client);
    for (const auto& [wave, seconds] : {std::pair(1u, 40.0f), std::pair(2u, 5.0f)}) {
        ASSERT_TRUE(TestHero::play([&] { return prepared.all.size() == wave; }, 5));
        ready(anna);
        ASSERT_TRUE(fights(anna, seconds)) << wave;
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
    course(bert).endArea(BattleRules::characterSide);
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

TEST_F(BattlesGoOn, TheWorldsBossStaysAsLongAsTheirClockSays) {
    WorldBoss_Enter enter;
    enter.dungeonId = "StoneCircle";
    anna.ask(enter);
    anna.ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(anna.client);
    ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 60));
    ready(anna);
    ASSERT_TRUE(fights(anna, 20));
    const auto& battle = dynamic_cast<WorldBossBattleParam&>(*anna.there().battle->simulation.param);
    const int64_t end = battle.battleStartTick + GameTime::SecondToTicks(WorldBossData::BATTLE_DURATION);
    skipSeconds((end - GameTime::GetGameTick()) / GameTime::TicksPerSec + 1);
    TestEngine::frames(2);
    EXPECT_TRUE(course(anna).isOver());
}

TEST_F(BattlesGoOn, TheWorldsBossAlsoPaysRanks) {
    auto& row = changeable(*Data::FieldRewardTable()->Get(FieldIdWithDifficulty{"StoneCircle", 0}));
    row.rankRewards = {{10, "Raid_Ten"}, {1, "Raid_First"}}; // 5 and 10 topazes
    lead("StoneCircle");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    TestHero::wait(12);
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    ASSERT_TRUE(fights(anna, 20));
    Monster& boss = *anna.there().battle->world().findBoss();
    const auto topazOf = [](const TestHero& hero) { return hero.theirs().getPoint(RewardType::Topaz); };
    const auto before = topazOf(anna) - topazOf(bert);
    course(anna).hit(anna.there().needUnit(), boss, 300);
    course(anna).hit(bert.there().needUnit(), boss, 200);
    course(anna).end(BattleRules::characterSide);
    EXPECT_EQ(topazOf(anna) - topazOf(bert), before + 5);
}

// Five minutes for both waves, in which the clock stands still from the one to the other.
TEST_F(BattlesGoOn, ADungeonLastsAsLongAsTheirClockSays) {
    anna.there().goTo("TrainingGround", {}, room);
    anna.there().pushWaiting();
    anna.ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(anna.client);
    for (const int64_t seconds : {200, 110}) {
        const std::size_t wave = prepared.all.size();
        ASSERT_TRUE(TestHero::play([&] { return prepared.all.size() > wave; }, 10));
        ready(anna);
        ASSERT_TRUE(fights(anna, 20));
        anna.there().unit()->immortal = true;
        skipSeconds(seconds);
        TestEngine::frames(2);
        EXPECT_EQ(course(anna).isOver(), seconds == 110);
        for (Entity& each : anna.there().battle->world().getEntities()) {
            Monster* const unit = each.asMonster();
            if (unit && unit->teamFlag == BattleRules::monsterSide) unit->setCurHp(0);
        }
    }
}

TEST_F(BattlesGoOn, WhoLosesHisLineOnTheWayFollowsHisFriends) {
    const uint64_t account = bert.there().account->id;
    lead("OgreHall");
    anna.ask(EnterBattleState());
    bert.there().setAccount(nullptr);
    const TestHero back(game, "Bert", "Crusader", 10, account);
    EXPECT_EQ(back.there().battle, anna.there().battle);
}

// Whoever loses his connection is led back into the battle. If he has fallen there, he still lies there.
TEST_F(BattlesGoOn, WhoLosesHisLineComesBackToHisFriends) {
    const uint64_t account = bert.there().account->id;
    lead("OgreHall");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(anna.client);
    ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 3));
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    ASSERT_TRUE(fights(anna, 10));
    bert.there().setAccount(nullptr);
    TestHero::wait(2);
    const TestHero back(game, "Bert", "Crusader", 10, account);
    EXPECT_EQ(back.there().battle, anna.there().battle);
    back.there().unit()->setCurHp(0);
    back.there().setAccount(nullptr);
    const TestHero fallen(game, "Bert", "Crusader", 10, account);
    EXPECT_EQ(fallen.there().battle, anna.there().battle);
    for (const Monster* const each : {fallen.there().unit(), fallen.unit()}) EXPECT_TRUE(each->IsDead());
}

// People come and go in the last two for hours, and he may be the only one there.
TEST_F(BattlesGoOn, WhoLosesHisLineGoesOnWhereHeWas) {
    struct Case {
        const char *field, *name;
        bool isAlone;
    };
    uint64_t account = 30;
    skipToHour(12);
    for (const Case& each : {Case{"TrainingGround", "Carl", false}, Case{"WolfDen", "Dora", false},
                             Case{"CrystalCave", "Emil", true}, Case{"Borderland", "Fred", true}}) {
        SCOPED_TRACE(each.field);
        {
            const TestPlayer player(game, each.name, "Crusader", 10, ++account);
            for (const TestPlayer* const one : {&player, static_cast<const TestPlayer*>(&anna)}) {
                if (each.isAlone && one == &anna) continue;
                one->there().goTo(each.field, {}, room);
                one->there().pushWaiting();
                NetMsgExtension::Request(EnterBattleState(), one->client);
            }
            ASSERT_TRUE(TestPlayer::soon([&] { return player.there().battle != nullptr; }));
            player.there().setAccount(nullptr);
        }
        TestHero::wait(1);
        const TestPlayer back(game, each.name, "Crusader", 10, account);
        EXPECT_EQ(back.there().fieldId, each.field);
        EXPECT_EQ(back.there().room, room);
    }
}

// Friends often share a line. Else who has opened the gate has neither his ticket nor a reward.
TEST_F(BattlesGoOn, AllWhoLoseTheirLinesTogetherGoOnWhereTheyWere) {
    const std::array accounts{anna.there().account->id, bert.there().account->id};
    openRift();
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    ASSERT_TRUE(TestHero::play([&] { return course(anna).hasBegun(); }, 10));
    const uint64_t battle = anna.there().battle->simulation.id();
    for (const TestHero* const each : {&anna, &bert}) each->there().setAccount(nullptr);
    TestHero::wait(2);
    const TestHero first(game, "Anna", "Crusader", 10, accounts[0]),
        second(game, "Bert", "Crusader", 10, accounts[1]);
    for (const TestHero* const each : {&first, &second}) {
        ASSERT_TRUE(each->there().battle);
        EXPECT_EQ(each->there().battle->simulation.id(), battle);
    }
}

// Friends would come back just to read that their time is over, and have lost their entries.
TEST_F(BattlesGoOn, WhoCannotWinAnyMoreHasHisEntryInstead) {
    const std::array accounts{anna.there().account->id, bert.there().account->id};
    const FieldData& training = *Data::FieldTable()->Get("TrainingGround");
    const auto entries = [&](const TestPlayer& player) {
        return player.theirs().GetTicketRemain(training.GetContentType(), TimeUtil::getGameDay());
    };
    const int32_t had = entries(anna);
    lead("TrainingGround");
    for (TestHero* const each : {&anna, &bert}) {
        Tickets::use(each->there(), training);
        each->ask(EnterBattleState());
    }
    ASSERT_TRUE(TestHero::play([&] { return course(anna).hasBegun(); }, 10));
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    ASSERT_TRUE(fights(anna, 10));
    for (Entity& entity : anna.there().battle->world().getEntities()) {
        if (Monster* const unit = entity.asMonster()) unit->setBrain(nullptr);
    }
    ASSERT_FALSE(
        TestHero::play([&] { return !course(anna).hasTimeForNewcomers() || course(anna).isOver(); }, 100));
    for (const TestHero* const each : {&anna, &bert}) each->there().setAccount(nullptr);
    TestHero::wait(100);
    for (const std::size_t i : {0, 1}) {
        const TestPlayer back(game, i == 0 ? "Anna" : "Bert", "Crusader", 10, accounts[i]);
        EXPECT_EQ(back.there().fieldId, "Village");
        EXPECT_EQ(entries(back), had);
    }
}

// Between two blows they would wait until all their skills and herbs are ready, and beat any boss. A third
// one who is on his way, and never arrives, changes nothing.
TEST_F(BattlesGoOn, FriendsCannotPauseThemAgainAndAgain) {
    const auto ticket = itemNumber("Ticket_ChaosDungeon");
    uint64_t account = 30;
    for (const char* const field : {"OgreHall", "Rift"}) {
        SCOPED_TRACE(field);
        const std::array accounts{++account, ++account};
        const std::array names{format("Carl{0}", account), format("Dora{0}", account)};
        uint64_t battle = 0;
        const auto cut = [&](const TestHero& one, const TestHero& other) {
            for (const TestHero* const each : {&one, &other}) each->there().setAccount(nullptr);
        };
        {
            TestHero first(game, names[0], "Crusader", 10, accounts[0]),
                second(game, names[1], "Crusader", 10, accounts[1]);
            for (const TestHero* const each : {&first, &second}) each->there().goTo(field, {}, room);
            first.theirs().inventory.addMaterial(ticket, 1);
            Tickets::useThing(first.there(), ItemType{ticket});
            anna.there().goTo(field, {}, room);
            for (TestHero* const each : {&first, &second}) each->ask(EnterBattleState());
            ASSERT_TRUE(TestHero::play([&] { return course(first).hasBegun(); }, 40));
            battle = first.there().battle->simulation.id();
            cut(first, second);
        }
        for (const bool isThere : {true, true, false}) {
            TestHero::wait(1);
            const TestHero first(game, names[0], "Crusader", 10, accounts[0]),
                second(game, names[1], "Crusader", 10, accounts[1]);
            EXPECT_EQ(first.there().battle->simulation.id() == battle, isThere);
            cut(first, second);
        }
    }
}

// He has put his phone aside, and is still in the last one.
TEST_F(BattlesGoOn, FriendsComeBackThoughAnotherReadsHowTheLastOneEnded) {
    const std::array accounts{anna.there().account->id, bert.there().account->id};
    TestHero carl(game, "Carl", "Crusader", 10);
    lead("OgreHall");
    carl.there().goTo("OgreHall", {}, room);
    for (TestHero* const each : {&anna, &bert, &carl}) each->ask(EnterBattleState());
    course(carl).end(BattleRules::characterSide);
    lead("OgreHall");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    ASSERT_TRUE(TestHero::play([&] { return course(anna).hasBegun(); }, 10));
    const uint64_t battle = anna.there().battle->simulation.id();
    for (const TestHero* const each : {&anna, &bert}) each->there().setAccount(nullptr);
    TestHero::wait(2);
    const TestHero first(game, "Anna", "Crusader", 10, accounts[0]),
        second(game, "Bert", "Crusader", 10, accounts[1]);
    for (const TestHero* const each : {&first, &second})
        EXPECT_EQ(each->there().battle->simulation.id(), battle);
}

// One of them would go home as the last one, so that it did not count.
TEST_F(BattlesGoOn, FriendsCannotPauseThemByAThirdOneEither) {
    const std::array accounts{anna.there().account->id, bert.there().account->id};
    TestHero carl(game, "Carl", "Crusader", 10);
    lead("OgreHall");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    ASSERT_TRUE(TestHero::play([&] { return course(anna).hasBegun(); }, 10));
    const uint64_t battle = anna.there().battle->simulation.id();
    const auto pause = [&](const TestHero& first, const TestHero& second) {
        carl.there().goTo("OgreHall", {}, room);
        carl.ask(EnterBattleState());
        for (const TestHero* const each : {&first, &second}) each->there().setAccount(nullptr);
        carl.there().goHome();
    };
    pause(anna, bert);
    for (const bool isThere : {true, true, false}) {
        TestHero::wait(1);
        const TestHero first(game, "Anna", "Crusader", 10, accounts[0]),
            second(game, "Bert", "Crusader", 10, accounts[1]);
        EXPECT_EQ(first.there().battle->simulation.id() == battle, isThere);
        if (isThere) pause(first, second);
    }
}

// A phone needs its time to load. Else their battle would be gone, and the fallen on his feet.
TEST_F(BattlesGoOn, WhoIsBackInTimeFindsThingsAsTheyWere) {
    const std::array accounts{anna.there().account->id, bert.there().account->id};
    lead("OgreHall");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    ASSERT_TRUE(TestHero::play([&] { return course(anna).hasBegun(); }, 10));
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    ASSERT_TRUE(fights(anna, 10));
    anna.there().battle->world().findBoss()->setBrain(nullptr);
    bert.there().unit()->setCurHp(0);
    const uint64_t battle = anna.there().battle->simulation.id();
    for (const TestHero* const each : {&anna, &bert}) each->there().setAccount(nullptr);
    TestHero::wait(WaysBack::patience - 5);
    TestPlayer first(game, "Anna", "Crusader", 10, accounts[0]),
        second(game, "Bert", "Crusader", 10, accounts[1]);
    TestHero::wait(20);
    for (TestPlayer* const each : {&first, &second}) {
        each->ask(EnterBattleState());
        ASSERT_TRUE(each->there().battle);
        EXPECT_EQ(each->there().battle->simulation.id(), battle);
    }
    EXPECT_FALSE(first.there().unit()->IsDead());
    EXPECT_TRUE(second.there().unit()->IsDead());
}

// His friends have gone by then: he would be alone with their boss, and lose his entry.
TEST_F(BattlesGoOn, WhoComesBackAsTheyWinBeginsNoOtherOne) {
    const uint64_t account = bert.there().account->id;
    const FieldData& hall = *Data::FieldTable()->Get("OgreHall");
    const auto entries = [&](const TestPlayer& player) {
        return player.theirs().GetTicketRemain(hall.GetContentType(), TimeUtil::getGameDay());
    };
    const int32_t had = entries(bert);
    lead("OgreHall");
    Tickets::use(bert.there(), hall);
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    bert.there().setAccount(nullptr);
    const TestPlayer back(game, "Bert", "Crusader", 10, account);
    ASSERT_EQ(back.there().fieldId, "OgreHall");
    course(anna).end(BattleRules::characterSide);
    TestEngine::frames(2);
    EXPECT_EQ(back.there().fieldId, "Village");
    EXPECT_EQ(entries(back), had);
}

TEST_F(BattlesGoOn, WhoLosesHisLineComesBackToHisSideOfAMatch) {
    const uint64_t account = bert.there().account->id;
    TestHero carl(game, "Carl", "Crusader", 10), dora(game, "Dora", "Crusader", 10);
    const std::initializer_list<TestHero*> all{&anna, &bert, &carl, &dora};
    for (TestHero* const each : all) each->there().goTo("TwinTowers", {}, room);
    bert.there().visit.preset =
        std::make_shared<PresetInfo>(PresetInfo{(*Data::MonsterPresetTable()->GetAll().begin())->id, {}});
    for (TestHero* const each : all) each->ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(anna.client);
    ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 5));
    for (const TestHero* const each : all) ready(*each);
    ASSERT_TRUE(fights(anna, 20));
    const int32_t side = bert.there().unit()->teamFlag;
    scratch(anna, *bert.there().unit());
    ASSERT_TRUE(TestHero::play([&] { return anna.there().battle->isDisturbed(bert.there()); }, 3));
    bert.there().unit()->setCurHp(20);
    bert.there().unit()->addCooltime(10, 30, false);
    const Heard<MobaKillNotify> kills(anna.client);
    bert.there().setAccount(nullptr);
    Monster* const left = anna.there().battle->world().findMonster(bert.team->Id());
    ASSERT_TRUE(left) << "who cuts it before he falls stands there for a while";
    left->setCurHp(10);
    TestHero::wait(12);
    EXPECT_FALSE(anna.there().battle->world().findMonster(bert.team->Id()));
    EXPECT_TRUE(kills.all.empty()) << "nobody has struck him";
    const TestHero back(game, "Bert", "Crusader", 10, account);
    ASSERT_EQ(back.there().battle, anna.there().battle);
    EXPECT_EQ(back.there().unit()->teamFlag, side);
    EXPECT_LT(back.there().unit()->getCurHpRatio(), 0.5f) << "nor does that heal";
    for (const Monster* const each : {back.there().unit(), back.unit()})
        EXPECT_TRUE(each->getCooltime(10)) << "nor are his skills ready by that";
}

// A side whose only player loses his line for some seconds has not lost yet.
TEST_F(BattlesGoOn, AMatchAwaitsWhoWasAloneOnHisSide) {
    const uint64_t account = bert.there().account->id;
    lead("TwinTowers");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(anna.client);
    const Heard<MobaResultNotify> results(anna.client);
    const Heard<ServerError> told(anna.client);
    ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 5));
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    ASSERT_TRUE(fights(anna, 20));
    course(anna).died(*anna.there().unit(), bert.there().unit());
    bert.there().setAccount(nullptr);
    TestHero::wait(30);
    EXPECT_TRUE(results.all.empty());
    ASSERT_EQ(told.all.size(), 1u);
    EXPECT_EQ(told.all[0].msg, "match.awaited");
    const TestHero back(game, "Bert", "Crusader", 10, account);
    ASSERT_EQ(back.there().battle, anna.there().battle);
    TestHero::wait(35);
    EXPECT_TRUE(results.all.empty());
    back.there().setAccount(nullptr);
    ASSERT_TRUE(TestHero::play([&] { return !results.all.empty(); }, 35)) << "nobody waits for ever";
    EXPECT_EQ(results.all[0].winTeamFlag, anna.there().unit()->teamFlag);
    const MobaBattleParam& param = *results.all[0].param;
    const bool isRed = anna.there().unit()->teamFlag == 0;
    EXPECT_EQ(param.redTeamScore > param.blueTeamScore, isRed) << "by which players see who has won";
}

// Without a side he would be among those who watch: he could strike both sides, and nobody could strike him.
TEST_F(BattlesGoOn, NobodyComesBackToAMatchThatHasNoSideForHim) {
    const uint64_t account = bert.there().account->id;
    lead("TwinTowers");
    bert.there().setAccount(nullptr);
    anna.ask(EnterBattleState());
    const TestHero back(game, "Bert", "Crusader", 10, account);
    EXPECT_EQ(back.there().fieldId, "Village");
}

// Everybody who is there in the end has the whole reward, so a full party takes in nobody else.
TEST_F(BattlesGoOn, WhoLosesHisLineFindsHisPlaceInAFullPartyTaken) {
    const uint64_t account = bert.there().account->id;
    TestHero next(game, "Next", "Crusader", 10);
    changeable(Data::LoadedTable<GameParameters>()).party.maxPartyNum = 2;
    lead("Rift");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    bert.there().setAccount(nullptr);
    next.there().goTo("Rift", {}, room);
    next.ask(EnterBattleState());
    ASSERT_EQ(next.there().battle, anna.there().battle);
    const TestHero back(game, "Bert", "Crusader", 10, account);
    EXPECT_EQ(back.there().fieldId, "Village");
}

// A player fights elsewhere when he is called back to his friends, who have just left.
TEST_F(BattlesGoOn, AlsoWhenNobodyCanLeadHomeWhoIsLate) {
    const uint64_t account = bert.there().account->id;
    lead("Rift");
    bert.there().setAccount(nullptr);
    TestHero back(game, "Bert", "Crusader", 10, account);
    anna.ask(EnterBattleState());
    ASSERT_TRUE(TestHero::play([&] { return course(anna).hasBegun(); }, 60));
    back.travel("WolfMeadow");
    const Player& there = back.there();
    ASSERT_TRUE(TestHero::play(
        [&] {
            back.attack(*back.nearest("Wolf"));
            return there.battle->isDisturbed(there);
        },
        30));
    SelectTeam again;
    again.teamId = back.team->Id();
    back.ask(again);
    anna.there().goHome();
    EXPECT_EQ(anna.refused(EnterBattleState()), "");
    EXPECT_EQ(there.fieldId, "WolfMeadow") << "nor does he leave his fight by that";
}

// Otherwise a cut line would save everybody who is about to fall.
TEST_F(BattlesGoOn, NobodyHealsByLosingHisLine) {
    const uint64_t account = bert.there().account->id;
    lead("OgreHall");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    bert.there().unit()->setCurHp(20);
    bert.there().setAccount(nullptr);
    skipSeconds(60);
    const TestHero back(game, "Bert", "Crusader", 10, account);
    EXPECT_EQ(back.there().battle, anna.there().battle);
    EXPECT_FLOAT_EQ(back.there().unit()->getCurHp(), 20);
}

// A player who loses his line while he reads the result would take part in the next battle without a ticket.
TEST_F(BattlesGoOn, NobodyComesBackIntoTheNextBattle) {
    const uint64_t account = bert.there().account->id;
    lead("OgreHall");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    course(anna).end(BattleRules::characterSide);
    bert.there().setAccount(nullptr);
    anna.travel("Village");
    anna.there().goTo("OgreHall", {}, room);
    anna.there().pushWaiting();
    anna.ask(EnterBattleState());
    const TestHero back(game, "Bert", "Crusader", 10, account);
    EXPECT_EQ(back.there().fieldId, "Village");
}

// Otherwise players could take turns, and more of them than there are places would fight the boss.
TEST_F(BattlesGoOn, NobodyComesBackWhenOthersHaveTakenHisPlace) {
    changeable(*Data::FieldTable()->Get("StoneCircle")).maxUser = 2;
    const TestHero carl(game, "Carl", "Crusader", 10);
    const uint64_t account = bert.there().account->id;
    lead("StoneCircle");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    bert.there().setAccount(nullptr);
    carl.there().goTo("StoneCircle", {}, room);
    const TestHero back(game, "Bert", "Crusader", 10, account);
    EXPECT_EQ(back.there().fieldId, "Village");
}

TEST_F(BattlesGoOn, WhoComesLateHearsWhereItStands) {
    lead("OgreHall");
    anna.ask(EnterBattleState());
    TestHero::wait(35); // longer than anybody is waited for
    ready(anna);
    ASSERT_TRUE(fights(anna, 10));
    const Heard<AreaStartedNotify> started(bert.client);
    bert.ask(EnterBattleState());
    ASSERT_TRUE(TestHero::play([&] { return !started.all.empty(); }, 1));
    EXPECT_EQ(bert.there().battle, anna.there().battle);
}

// Nobody chooses his opponents by turning back on the way to a duel.
TEST_F(BattlesGoOn, WhoTurnsBackHasLost) {
    for (TestHero* const each : {&anna, &bert}) each->ask(ArenaQueue_Enqueue());
    ASSERT_TRUE(TestHero::play([&] { return bert.there().fieldId == "DuelRing"; }, 5));
    bert.ask(WarpToField());
    anna.ask(EnterBattleState());
    TestHero::wait(2);
    ready(anna);
    EXPECT_TRUE(TestHero::play([&] { return course(anna).isOver(); }, 20));
    EXPECT_EQ(ratingOf(anna), 1012);
    EXPECT_EQ(ratingOf(bert), 988);
}

// More defeats by the same player count for nothing, or whoever has the most accounts would be the first of
// each week.
TEST_F(BattlesGoOn, FriendsLoseFiveDuelsADayToEachOther) {
    const uint64_t match = room + 10; // they have practised first
    auto& its = matchRooms.of(game.server).all[match].info;
    its.contentType = ContentType::Battle_Arena;
    its.members.edit().push_back(std::make_shared<MatchRooms::UserInfo>());
    its.members[0]->teamId = anna.team->Id();
    for (int i = 0; i < 5; ++i) loseTo(anna, bert, match);
    const Heard<ServerError> told(bert.client);
    std::vector<int32_t> ratings;
    for (uint64_t i = 0; i < 7; ++i) {
        loseTo(anna, bert, room + i);
        ratings.push_back(ratingOf(anna));
        for (const TestHero* const each : {&anna, &bert})
            arenaHistory.of(each->there()).duels = {}; // it keeps the last thirty, with whomever
    }
    EXPECT_LT(ratings[3], ratings[4]);
    EXPECT_EQ(ratings[4], ratings[6]);
    ASSERT_EQ(told.all.size(), 2u);
    EXPECT_EQ(told.all[0].msg, "reward.spent");
}

// Somebody waits in the arena whenever he comes.
TEST_F(BattlesGoOn, NobodyKeepsAnotherFromTheDuelsThatCount) {
    for (uint64_t i = 0; i < 5; ++i) loseTo(anna, bert, room + i);
    for (TestHero* const each : {&anna, &bert}) each->ask(ArenaQueue_Enqueue());
    ASSERT_TRUE(TestHero::play([&] { return anna.there().fieldId == "DuelRing"; }, 15));
    EXPECT_NE(anna.there().room, bert.there().room) << "each has a rival whom the server leads";
}

// Nobody saves his rating by running about until time is up.
TEST_F(BattlesGoOn, ADuelEndsForWhoHasMoreHealthLeft) {
    lead("DuelRing");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    TestHero::wait(2);
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    ASSERT_TRUE(fights(anna, 10));
    bert.there().unit()->setCurHp(bert.there().unit()->getMaxHp() / 2);
    EXPECT_TRUE(TestHero::play([&] { return course(anna).isOver(); }, 65));
    EXPECT_EQ(ratingOf(anna), 1012);
    EXPECT_EQ(ratingOf(bert), 988);
}

// Whoever leaves a duel has lost it, also the one against somebody whom the server leads.
TEST_F(BattlesGoOn, FlightIsDefeat) {
    lead("DuelRing");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(anna.client);
    ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 3));
    ready(anna);
    bert.ask(WarpToField());
    EXPECT_TRUE(TestHero::play([&] { return course(anna).isOver(); }, 20));
    EXPECT_EQ(ratingOf(anna), 1012);
    EXPECT_EQ(ratingOf(bert), 988);
    anna.travel("Village");

    anna.there().goTo("DuelRing", {}, room + 1);
    anna.there().pushWaiting();
    anna.ask(EnterBattleState());
    TestHero::wait(2);
    ready(anna);
    ASSERT_TRUE(fights(anna, 10));
    anna.ask(WarpToField());
    TestHero::wait(0.2f);
    EXPECT_EQ(ratingOf(anna), 1000);
}

// Nobody saves his rating by another class, which takes him out of the duel.
TEST_F(BattlesGoOn, ANewClassIsDefeat) {
    lead("DuelRing");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    bert.theirs().cashInfo.Add(Platform::Free, 100);
    BuyItem request;
    request.storeId = "NewClass";
    request.amount = 1;
    request.nameToChange = "DarkWizard";
    EXPECT_EQ(bert.ask(request).result, BuyItemResultType::Ok);
    TestHero::wait(2);
    ready(anna);
    EXPECT_TRUE(TestHero::play([&] { return course(anna).isOver(); }, 20));
    EXPECT_EQ(ratingOf(anna), 1012);
    EXPECT_EQ(ratingOf(bert), 988);
}

TEST_F(BattlesGoOn, WhoIsDeletedInADuelHasNoRank) {
    lead("DuelRing");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    DeleteTeam request;
    request.teamId = bert.team->Id();
    bert.ask(request);
    TestHero::wait(2);
    ready(anna);
    EXPECT_TRUE(TestHero::play([&] { return course(anna).isOver(); }, 20));
    const WeeklyRanking& ranking = arenaRanking.of(game.server);
    EXPECT_EQ(WeeklyRanking::placeOf(ranking.ranks, anna.team->Id()), 1u);
    EXPECT_EQ(WeeklyRanking::placeOf(ranking.ranks, request.teamId), 0u);
}

// The course of the proving ground, which has no other one.
class Broken : public Course {
public:
    static inline bool isBroken = false; // other tests come there, too

private:
    void abandoned() override {
        if (std::exchange(isBroken, false)) throw Exception("It cannot end");
    }
};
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
    const uint64_t first = enter(bert, "TrainingGround");
    for (TestHero* const each : {&anna, &bert}) each->there().goHome();
    TestEngine::frames(2);
    EXPECT_NE(enter(bert, "TrainingGround"), first);
}

TEST_F(BattlesGoOn, WhoHasClimbedTheTowerHasNotDoneSoForNothing) {
    ASSERT_TRUE(beginsTower(anna));
    course(anna).endArea(BattleRules::characterSide);
    const int64_t before = anna.theirs().team.gold;
    anna.select(anna.team->Id()); // his line was cut, and he is back
    EXPECT_EQ(anna.theirs().infTower->GetCleared(), 1);
    EXPECT_GT(anna.theirs().team.gold, before);
}

// He has three minutes, and would spend them waiting.
TEST_F(BattlesGoOn, TheTowersMonstersComeToWhoHasGoneFar) {
    ASSERT_TRUE(beginsTower(anna));
    const BattleWorld& world = anna.there().battle->world();
    anna.there().needUnit().setPos(world.convertToScreenPos({11, 28}));
    course(anna).endArea(BattleRules::characterSide);
    TestHero::wait(1);
    int32_t near = 0;
    for (Entity& each : world.getEntities()) {
        const Monster* const unit = each.asMonster();
        if (!unit || unit->teamFlag != BattleRules::monsterSide) continue;
        near += Vector3::Distance(unit->getPos(), anna.there().needUnit().getPos()) < 10;
        EXPECT_TRUE(world.isMovable(unit->getPos()));
    }
    EXPECT_GT(near, 3);
}

// A floor can make its monsters stronger than they are on others.
TEST_F(BattlesGoOn, TheTowersMonstersHaveTheBuffsOfTheirFloor) {
    const auto strongest = [this] {
        float most = 0;
        for (Entity& each : anna.there().battle->world().getEntities()) {
            const Monster* const unit = each.asMonster();
            if (unit && unit->teamFlag == BattleRules::monsterSide) most = std::max(most, unit->getMaxHp());
        }
        return most;
    };
    ASSERT_TRUE(beginsTower(anna));
    const float usual = strongest();
    anna.travel("Village");
    for (InfTowerSpawn& each : changeable(*Data::InfTowerTable()->Get(1)).waves[0].spawns)
        each.buffs = {{MonsterAbilityType::MaxHp, Amount::Rate(99)}};
    ASSERT_TRUE(beginsTower(anna));
    EXPECT_GT(strongest(), 5 * usual);
}

// Some skills answer a dodge or a blow by chance. Clients draw it too, by the battle's seed.
TEST_F(BattlesGoOn, ChanceIsNotTheSameInEach) {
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
    EXPECT_NE(anna.there().battle, bert.there().battle);
    TestHero::wait(2);
    ready(anna);
    EXPECT_TRUE(fights(anna, 10));
}

TEST_F(BattlesGoOn, TimeRunsOut) {
    lead("TrainingGround");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    TestHero::wait(2);
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    ASSERT_TRUE(fights(anna, 10));
    const Heard<ExpDungeon_Result::Result> results(anna.client);
    for (Entity& each : anna.there().battle->world().getEntities()) {
        if (Monster* const unit = each.asMonster()) unit->setBrain(nullptr);
    }
    TestHero::wait(295);
    EXPECT_TRUE(results.all.empty());
    TestHero::wait(10);
    ASSERT_EQ(results.all.size(), 1u);
    EXPECT_EQ(results.all[0].winTeamFlag, BattleRules::monsterSide);
}

} // namespace
} // namespace game
