#include "server/battle/ways/Tickets.h"

#include <gtest/gtest.h>

#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/ContentType.h"
#include "data/quests/QuestTable.h"
#include "engine/loop/MachineSleep.h"
#include "messages/base/ServerError.h"
#include "messages/dungeons/ChaosDungeon.h"
#include "messages/dungeons/ExpDungeon.h"
#include "messages/dungeons/NormalDungeon.h"
#include "messages/login/Teams.h"
#include "messages/system/ServerMsgs.h"
#include "messages/system/SystemMsgNotify.h"
#include "messages/travel/Warps.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/accounts/Accounts.h"
#include "server/battle/BattleRules.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/running/WakeUp.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/steps/JoinParty.h"

namespace game {
namespace {

using namespace NetMsg;

class TicketsTest : public testing::Test {
protected:
    const TestEngine engine;
    const TempFolder running, killed;

    static int32_t left(const TestPlayer& player) {
        return player.theirs().GetTicketRemain(ContentType::Battle_ExpDungeon, TimeUtil::getGameDay());
    }
    static void enter(TestHero& hero) {
        ExpDungeon_StartBattle way;
        way.dungeonId = "TrainingGround";
        hero.ask(way);
        hero.ask(EnterBattleState());
    }
    void copyAsKilled(TestGame& game) const {
        game.server.accounts.save();
        std::filesystem::copy(
            running.path, killed.path,
            std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
    }
};

// Nobody pays for a battle that the operators have ended.
TEST_F(TicketsTest, ComeBackWhenTheServerEndsDuringABattle) {
    int32_t had = 0, scroll = 0;
    {
        TestGame game(running.path);
        scroll = itemNumber("Ticket_ChaosDungeon"); // the game has read the tables
        TestHero ann(game, "Ann", "Crusader", 20, 1), bob(game, "Bob", "Crusader", 20, 2);
        had = left(ann);
        enter(ann);
        EXPECT_EQ(left(ann), had - 1);
        bob.theirs().inventory.addMaterial(scroll, 1);
        bob.ask(ChaosDungeon_StartBattle());
        EXPECT_EQ(bob.theirs().inventory.countMaterial(scroll), 0);
        copyAsKilled(game);
    }
    for (const TempFolder* const folder : {&running, &killed}) {
        TestGame game(folder->path);
        const TestHero ann(game, "Ann", "Crusader", 20, 1), bob(game, "Bob", "Crusader", 20, 2);
        EXPECT_EQ(left(ann), had);
        EXPECT_EQ(ann.team->GetTicketRemain(ContentType::Battle_ExpDungeon, TimeUtil::getGameDay()), had);
        EXPECT_EQ(bob.theirs().inventory.countMaterial(scroll), 1);
    }
}

// Else he would have opened the next dungeon for somebody who is not there.
TEST_F(TicketsTest, ComeBackThoughAFriendStillReadsHowTheLastBattleEnded) {
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 20), bob(game, "Bob", "Crusader", 20);
    const auto scroll = itemNumber("Ticket_ChaosDungeon");
    ann.theirs().inventory.addMaterial(scroll, 2);
    joinParty(bob.there(), ann.there());
    for (TestHero* const each : {&ann, &bob}) each->ask(ChaosDungeon_StartBattle());
    for (TestHero* const each : {&ann, &bob}) each->ask(EnterBattleState());
    bob.there().battle->course->end(BattleRules::characterSide);
    ann.travel("Village");
    ann.ask(ChaosDungeon_StartBattle());
    ann.ask(EnterBattleState());
    ASSERT_EQ(ann.theirs().inventory.countMaterial(scroll), 0);
    ASSERT_EQ(bob.there().fieldId, "Rift");
    ann.select(ann.team->Id());
    EXPECT_EQ(ann.theirs().inventory.countMaterial(scroll), 1);
}

// It is open: its opener has lost his line, there or while he was loading, and a friend is on his way.
TEST_F(TicketsTest, NobodyPaysForARiftThatAwaitsHisFriends) {
    for (const bool hasBegun : {true, false}) {
        SCOPED_TRACE(hasBegun);
        TestGame game;
        TestHero ann(game, "Ann", "Crusader", 20), bob(game, "Bob", "Crusader", 20),
            cid(game, "Cid", "Crusader", 20);
        const auto scroll = itemNumber("Ticket_ChaosDungeon");
        for (TestHero* const each : {&ann, &cid}) each->theirs().inventory.addMaterial(scroll, 1);
        for (TestHero* const each : {&bob, &cid}) joinParty(each->there(), ann.there());
        for (TestHero* const each : {&ann, &bob}) each->ask(ChaosDungeon_StartBattle());
        if (hasBegun) {
            ann.ask(EnterBattleState());
            ASSERT_TRUE(TestHero::play([&] { return ann.there().battle->course->hasBegun(); }, 40));
        }
        ann.there().setAccount(nullptr);
        TestHero::wait(1);
        cid.ask(ChaosDungeon_StartBattle());
        EXPECT_EQ(cid.there().fieldId, "Rift");
        EXPECT_EQ(cid.theirs().inventory.countMaterial(scroll), 1);
    }
}

// His line was lost on the way, and nobody else was there yet. He is with his friend when he is back.
TEST_F(TicketsTest, ComeBackWhenAFriendHasOpenedTheRiftMeanwhile) {
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 20), bob(game, "Bob", "Crusader", 20);
    const auto scroll = itemNumber("Ticket_ChaosDungeon");
    joinParty(bob.there(), ann.there());
    for (TestHero* const each : {&ann, &bob}) each->theirs().inventory.addMaterial(scroll, 1);
    const uint64_t account = ann.there().account->id;
    ann.ask(ChaosDungeon_StartBattle());
    ann.there().setAccount(nullptr);
    TestHero::wait(1);
    bob.ask(ChaosDungeon_StartBattle());
    EXPECT_EQ(bob.theirs().inventory.countMaterial(scroll), 0);
    const TestHero back(game, "Ann", "Crusader", 20, account);
    EXPECT_EQ(back.there().fieldId, "Rift");
    EXPECT_EQ(back.theirs().inventory.countMaterial(scroll), 1);
    EXPECT_EQ(back.team->inventory.countMaterial(scroll), 1);
}

// They share a line, and lose it while at least one of them is loading.
TEST_F(TicketsTest, ComeBackWhenNotAllHaveReachedTheRift) {
    for (const char* const arrived : {"", "Ann", "Bob"}) {
        SCOPED_TRACE(arrived);
        TestGame game;
        TestHero ann(game, "Ann", "Crusader", 20), bob(game, "Bob", "Crusader", 20);
        const auto scroll = itemNumber("Ticket_ChaosDungeon");
        joinParty(bob.there(), ann.there());
        ann.theirs().inventory.addMaterial(scroll, 1);
        const uint64_t account = ann.there().account->id;
        for (TestHero* const each : {&ann, &bob}) each->ask(ChaosDungeon_StartBattle());
        for (TestHero* const each : {&ann, &bob}) {
            if (each->team->Name() != std::string(arrived)) continue;
            each->ask(EnterBattleState());
            ASSERT_TRUE(TestHero::play([&] { return each->there().battle->course->hasBegun(); }, 40));
        }
        for (const TestHero* const each : {&ann, &bob}) each->there().setAccount(nullptr);
        const TestHero back(game, "Ann", "Crusader", 20, account);
        EXPECT_EQ(back.there().fieldId, "Village");
        EXPECT_EQ(back.theirs().inventory.countMaterial(scroll), 1);
    }
}

// This happens once a day. Otherwise a cut line would save whoever is about to lose.
TEST_F(TicketsTest, ComeBackAfterALostLine) {
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 20), bob(game, "Bob", "Crusader", 20);
    const int32_t had = left(ann);
    const Heard<ServerError> news(ann.client);
    for (const int32_t used : {0, 1}) {
        enter(ann);
        ann.select(ann.team->Id());
        EXPECT_EQ(left(ann), had - used);
        EXPECT_EQ(news.all.size(), static_cast<std::size_t>(used)) << "he reads why";
    }

    // What opens a dungeon for others comes back when they have nothing of it.
    const auto scroll = itemNumber("Ticket_ChaosDungeon");
    ann.theirs().inventory.addMaterial(scroll, 1);
    const auto goAndLose = [&](const std::vector<TestHero*>& party) {
        skipDays(1);
        for (TestHero* const each : party) each->ask(ChaosDungeon_StartBattle());
        for (TestHero* const each : party) each->ask(EnterBattleState());
        ann.select(ann.team->Id());
        return ann.theirs().inventory.countMaterial(scroll);
    };
    EXPECT_EQ(goAndLose({&ann}), 1);
    const auto meet = [&] { joinParty(bob.there(), ann.there()); };
    meet();
    EXPECT_EQ(goAndLose({&ann, &bob}), 0);

    // Nor do they play with it when they have not arrived yet.
    bob.travel("Village");
    meet();
    skipDays(1);
    ann.theirs().inventory.addMaterial(scroll, 1);
    for (TestHero* const each : {&ann, &bob}) each->ask(ChaosDungeon_StartBattle());
    ann.select(ann.team->Id());
    bob.ask(EnterBattleState());
    EXPECT_EQ(bob.there().fieldId, "Rift");
    EXPECT_EQ(ann.theirs().inventory.countMaterial(scroll), 0);
}

// He has seen nothing of the battle yet, and nobody could save himself in that way.
TEST_F(TicketsTest, ComeBackEachTimeWhenTheLineGoesOnTheWay) {
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 20);
    const auto scroll = itemNumber("Ticket_ChaosDungeon");
    ann.theirs().inventory.addMaterial(scroll, 1);
    const auto rifts = [&] {
        return ann.theirs().GetTicketRemain(ContentType::Battle_ChaosDungeon, TimeUtil::getGameDay());
    };
    const int32_t had = left(ann), hadRifts = rifts();
    ExpDungeon_StartBattle way;
    way.dungeonId = "TrainingGround";
    for (int time = 0; time < 3; ++time) {
        ann.ask(way);
        EXPECT_EQ(left(ann), had - 1);
        ann.select(ann.team->Id());
        EXPECT_EQ(left(ann), had);

        ann.ask(ChaosDungeon_StartBattle());
        EXPECT_EQ(rifts(), hadRifts - 1);
        ann.select(ann.team->Id());
        EXPECT_EQ(rifts(), hadRifts);
        EXPECT_EQ(ann.theirs().inventory.countMaterial(scroll), 1) << "which has opened it";
    }
}

// On a slow line he waits in vain for the first one, and would have paid for it.
TEST_F(TicketsTest, ComeBackToWhoChoosesAnotherWayBeforeHeIsThere) {
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 20);
    const auto scroll = itemNumber("Ticket_ChaosDungeon");
    ann.theirs().inventory.addMaterial(scroll, 1);
    const int32_t had = left(ann);
    ExpDungeon_StartBattle way;
    way.dungeonId = "TrainingGround";
    ann.ask(way);
    ann.ask(ChaosDungeon_StartBattle());
    EXPECT_EQ(left(ann), had);
    EXPECT_EQ(ann.theirs().inventory.countMaterial(scroll), 0);
    ann.ask(way);
    EXPECT_EQ(left(ann), had - 1);
    EXPECT_EQ(ann.theirs().inventory.countMaterial(scroll), 1);
    ann.ask(EnterBattleState());
    ann.ask(WarpToField());
    EXPECT_EQ(left(ann), had - 1) << "he has seen it";
}

// His phone has to download the hall first. He would stand before the next boss alone.
TEST_F(TicketsTest, ComeBackToWhoLoadsUntilHisFriendsHaveBeatenTheBoss) {
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 20), bob(game, "Bob", "Crusader", 20);
    const FieldData& hall = *Data::FieldTable()->Get("OgreHall");
    const auto entries = [&] {
        return bob.theirs().GetTicketRemain(hall.GetContentType(), TimeUtil::getGameDay());
    };
    const int32_t had = entries();
    for (TestHero* const each : {&ann, &bob}) {
        each->there().goTo(hall.id, {}, uint64_t{1} << 40);
        Tickets::use(each->there(), hall);
        each->there().pushWaiting();
    }
    ASSERT_EQ(entries(), had - 1);
    ann.ask(EnterBattleState());
    ASSERT_TRUE(TestHero::play([&] { return ann.there().battle->course->hasBegun(); }, 40));
    const Heard<SystemMsgNotify> told(bob.client);
    ann.there().battle->course->end(BattleRules::characterSide);
    TestHero::wait(1);
    EXPECT_EQ(bob.there().fieldId, "Village");
    EXPECT_EQ(entries(), had);
    ASSERT_EQ(told.all.size(), 1u);
    EXPECT_EQ(dynamic_cast<const DungeonSchedule&>(*told.all[0].msg).evt, "over");
}

// Each time: who plays alone closes his laptop as often as he likes.
TEST_F(TicketsTest, ComeBackWhenTheMachineHasSlept) {
    TestGame game;
    for (const auto wake : {wakeUp, wakeUp, goOn, goOn}) {
        TestHero ann(game, "Ann", "Crusader", 20, 1);
        EXPECT_EQ(left(ann), 3);
        enter(ann);
        wake(game.server, 60);
    }
}

// They are led back into their dungeon, which has waited for them, and have its reward.
TEST_F(TicketsTest, AreSpentByFriendsWhoWinAfterTheServerHasStoodStill) {
    TestGame game;
    {
        TestHero ann(game, "Ann", "Crusader", 20, 1), bob(game, "Bob", "Crusader", 20, 2);
        joinParty(bob.there(), ann.there());
        for (TestHero* const each : {&ann, &bob}) enter(*each);
        ASSERT_TRUE(TestHero::play([&] { return ann.there().battle->course->hasBegun(); }, 40));
        goOn(game.server, 60);
        TestHero::wait(1);
    }
    TestHero ann(game, "Ann", "Crusader", 20, 1);
    const TestHero bob(game, "Bob", "Crusader", 20, 2);
    ASSERT_EQ(ann.there().fieldId, "TrainingGround");
    ann.there().battle->course->end(BattleRules::characterSide);
    ann.select(ann.team->Id());
    EXPECT_EQ(left(ann), 2);
}

// Who plays alone finds his dungeon as he has left it. His line ends behind it.
TEST_F(TicketsTest, HoldWhileALaptopIsClosed) {
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 20);
    double slept = 0;
    MachineSleep sleep([&] { return slept; });
    enter(ann);
    slept = TimeUtil::Const_SecPerHour;
    wakeUpAlone(game.server, sleep);
    TestHero::wait(1);
    ASSERT_EQ(game.server.players.size(), 1u);
    EXPECT_EQ(ann.there().fieldId, "TrainingGround");
    ann.travel("Village");
    wakeUpAlone(game.server, sleep);
    EXPECT_TRUE(game.server.players.empty());
}

// Whoever follows a friend through his gate needs no ticket, and keeps his own, also when its time is nearly
// over.
TEST_F(TicketsTest, AreKeptByWhoFollowsAFriend) {
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 20), bob(game, "Bob", "Crusader", 20);
    changeable(Data::LoadedTable<GameParameters>()).chaosDungeonDefaultDuration = 100;
    const auto scroll = itemNumber("Ticket_ChaosDungeon");
    for (const TestHero* const each : {&ann, &bob}) each->theirs().inventory.addMaterial(scroll, 1);
    joinParty(bob.there(), ann.there());
    for (TestHero* const each : {&ann, &bob}) {
        each->ask(ChaosDungeon_StartBattle());
        each->ask(EnterBattleState());
    }
    EXPECT_EQ(bob.there().battle, ann.there().battle);
    EXPECT_EQ(bob.theirs().inventory.countMaterial(scroll), 1);
}

// A player who loses his line on the way is led to his friend while she is on her way, too. If she has turned
// back before, he has his ticket again, and stays at home when she goes there after all.
TEST_F(TicketsTest, AreNotGivenBackToWhoIsLedThereAllTheSame) {
    for (const bool turnsBack : {false, true}) {
        TestGame game;
        TestHero ann(game, "Ann", "Crusader", 20), bob(game, "Bob", "Crusader", 20);
        const auto remain = [](const TestHero& hero) {
            return hero.theirs().GetTicketRemain(ContentType::Battle_ChaosDungeon, TimeUtil::getGameDay());
        };
        const int32_t had = remain(bob);
        ann.theirs().inventory.addMaterial(itemNumber("Ticket_ChaosDungeon"), 2);
        joinParty(bob.there(), ann.there());
        for (TestHero* const each : {&ann, &bob}) each->ask(ChaosDungeon_StartBattle());
        ASSERT_EQ(remain(bob), had - 1);
        const uint64_t account = bob.there().account->id;
        bob.there().setAccount(nullptr);
        if (turnsBack) ann.travel("Village");
        TestHero back(game, "Bob", "Crusader", 20, account);
        EXPECT_EQ(remain(back), turnsBack ? had : had - 1);
        if (turnsBack) ann.ask(ChaosDungeon_StartBattle());
        ann.ask(EnterBattleState());
        if (turnsBack) back.select(back.team->Id());
        EXPECT_EQ(back.there().fieldId, turnsBack ? "Village" : "Rift");
    }
}

// Whoever loses his line again is led back into the dungeon as long as his friend is there. After that he has
// his ticket back.
TEST_F(TicketsTest, ComeBackAlsoAfterASecondLostLineOnTheWay) {
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 20), bob(game, "Bob", "Crusader", 20);
    const auto remain = [](const TestHero& hero) {
        return hero.theirs().GetTicketRemain(ContentType::Battle_ChaosDungeon, TimeUtil::getGameDay());
    };
    const int32_t had = remain(bob);
    ann.theirs().inventory.addMaterial(itemNumber("Ticket_ChaosDungeon"), 1);
    joinParty(bob.there(), ann.there());
    for (TestHero* const each : {&ann, &bob}) each->ask(ChaosDungeon_StartBattle());
    const uint64_t account = bob.there().account->id;
    bob.there().setAccount(nullptr);
    const TestHero back(game, "Bob", "Crusader", 20, account);
    EXPECT_EQ(back.there().fieldId, "Rift");
    EXPECT_EQ(remain(back), had - 1);
    back.there().setAccount(nullptr);
    ann.travel("Village");
    const TestHero again(game, "Bob", "Crusader", 20, account);
    EXPECT_EQ(again.there().fieldId, "Village");
    EXPECT_EQ(remain(again), had);
}

// Bob fights by the ticket with which Ann has opened the Rift, and she goes elsewhere meanwhile.
TEST_F(TicketsTest, OfAnotherBattleAreNotSpentByAFriendsVictory) {
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 20), bob(game, "Bob", "Crusader", 20);
    ann.theirs().inventory.addMaterial(itemNumber("Ticket_ChaosDungeon"), 1);
    joinParty(bob.there(), ann.there());
    for (TestHero* const each : {&ann, &bob}) each->ask(ChaosDungeon_StartBattle());
    bob.ask(EnterBattleState());
    const int32_t had = left(ann);
    enter(ann);
    EXPECT_EQ(left(ann), had - 1);
    bob.there().battle->course->end(BattleRules::characterSide);
    ann.select(ann.team->Id()); // has lost her line there
    EXPECT_EQ(left(ann), had);
}

// Else one ticket would open the Rift twice: its opener looks at his characters until his friends have won.
TEST_F(TicketsTest, AreSpentByAVictoryAlsoWhenTheOpenerHasLeftHisFriends) {
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 20), bob(game, "Bob", "Crusader", 20);
    const auto scroll = itemNumber("Ticket_ChaosDungeon");
    ann.theirs().inventory.addMaterial(scroll, 1);
    joinParty(bob.there(), ann.there());
    for (TestHero* const each : {&ann, &bob}) each->ask(ChaosDungeon_StartBattle());
    for (TestHero* const each : {&ann, &bob}) each->ask(EnterBattleState());
    ann.ask(GoToSelectChr());
    bob.there().battle->course->end(BattleRules::characterSide);
    ann.select(ann.team->Id());
    EXPECT_EQ(ann.theirs().inventory.countMaterial(scroll), 0);
}

// Bob has opened the Rift, and still loads. If she could open it anew, he would win there and have his entry
// back.
TEST_F(TicketsTest, OpenNoRiftToWhoIsThere) {
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 20), bob(game, "Bob", "Crusader", 20);
    const auto scroll = itemNumber("Ticket_ChaosDungeon");
    for (TestHero* const each : {&ann, &bob}) each->theirs().inventory.addMaterial(scroll, 1);
    joinParty(bob.there(), ann.there());
    for (TestHero* const each : {&bob, &ann}) each->ask(ChaosDungeon_StartBattle());
    ann.ask(EnterBattleState());
    const uint64_t battle = ann.there().battle->simulation.id();
    ann.ask(ChaosDungeon_StartBattle());
    ann.ask(EnterBattleState());
    EXPECT_EQ(ann.there().battle->simulation.id(), battle);
    EXPECT_EQ(ann.theirs().inventory.countMaterial(scroll), 1);
}

TEST_F(TicketsTest, AreGoneOnceABattleIsDecidedOrLeft) {
    int32_t had = 0;
    {
        TestGame game(running.path);
        TestHero ann(game, "Ann", "Crusader", 20, 1), bob(game, "Bob", "Crusader", 20, 2);
        had = left(ann);
        enter(ann);
        ann.there().battle->course->end(ann.unit()->teamFlag);
        enter(bob);
        bob.travel("Village");
        copyAsKilled(game);
    }
    TestGame game(killed.path);
    const TestHero ann(game, "Ann", "Crusader", 20, 1), bob(game, "Bob", "Crusader", 20, 2);
    EXPECT_EQ(left(ann), had - 1);
    EXPECT_EQ(left(bob), had - 1);
}

// Three defeats would end a newcomer's story for the day, and so would three lost lines.
TEST_F(TicketsTest, ComeBackWhileTheStoryWaitsForAVictory) {
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 10);
    QuestTotalInfo& log = ann.theirs().quest;
    log.quests.clear();
    log.AddQuest(7, 0, 0); // a talk, then the training ground
    int32_t had = left(ann);
    const auto fight = [&](bool toTheEnd, bool wins) {
        enter(ann);
        EXPECT_EQ(left(ann), had - 1);
        if (toTheEnd) ann.there().battle->course->end(wins ? ann.unit()->teamFlag : BattleRules::monsterSide);
        ann.travel("Village");
        return left(ann);
    };
    EXPECT_EQ(fight(true, false), had);
    EXPECT_EQ(fight(false, false), had) << "when he gives up, too";
    for (int i = 0; i < 2; ++i) {
        enter(ann);
        ann.select(ann.team->Id());
        EXPECT_EQ(left(ann), had) << "line " << i;
    }
    EXPECT_EQ(fight(true, true), --had);
    EXPECT_EQ(fight(true, false), --had) << "the story has gone on";
}

// A dungeon may be open to him before his story leads there.
TEST_F(TicketsTest, AreThereWhenTheStoryComesToTheirDungeon) {
    TestGame game;
    TestPlayer ann(game, "Ann", "Crusader", 13);
    constexpr auto dungeon = ContentType::Battle_DailyDungeon;
    const int32_t today = TimeUtil::getGameDay();
    const auto endQuest = [&](int32_t id) { // gives what is left for the dungeon then
        ann.theirs().UseSimpleTicket(dungeon, today, 9);
        QuestTotalInfo& log = ann.theirs().quest;
        log.quests.clear();
        log.AddQuest(id, static_cast<int32_t>(Data::QuestTable()->Get(id)->tasks.size()) - 1, 0);
        ann.there().progress(QuestTaskType::Reward, [](const auto&, const auto&) { return true; });
        EXPECT_EQ(log.mainQuestId(), id + 1);
        return ann.theirs().GetTicketRemain(dungeon, today);
    };
    EXPECT_EQ(endQuest(12), 0);
    EXPECT_EQ(endQuest(13), 1);
}

// A program would come for parts of seconds, as often as it likes.
TEST_F(TicketsTest, AreUsedForASecondAtLeast) {
    TestGame game;
    TestPlayer ann(game, "Ann", "Crusader", 20);
    const auto seconds = [&] {
        return ann.theirs().GetTicketRemain(ContentType::Battle_NormalDungeon, TimeUtil::getGameDay());
    };
    NormalDungeon_StartBattle way;
    way.dungeonId = "OldMine";
    const int32_t before = seconds();
    constexpr int32_t times = 10;
    for (int32_t i = 0; i < times; ++i) {
        ann.ask(EnterBattleState());
        ann.ask(way);
        ann.ask(EnterBattleState());
        ann.ask(WarpToField());
    }
    EXPECT_LE(seconds(), before - times);
}

TEST_F(TicketsTest, LeadHomeWithAWordWhenTheirTimeIsOver) {
    TestGame game;
    skipToHour(12); // the next day would bring more
    TestPlayer ann(game, "Ann", "Crusader", 20);
    NormalDungeon_StartBattle way;
    way.dungeonId = "OldMine";
    ann.ask(EnterBattleState());
    ann.ask(way);
    ann.ask(EnterBattleState());
    const Heard<SystemMsgNotify> told(ann.client);
    TestEngine::frames(5);
    EXPECT_EQ(ann.there().fieldId, "OldMine");
    const int32_t left =
        ann.theirs().GetTicketRemain(ContentType::Battle_NormalDungeon, TimeUtil::getGameDay());
    skipSeconds(left + 1);
    EXPECT_TRUE(TestEngine::until([&] { return !told.all.empty(); }, 5));
    EXPECT_EQ(ann.there().fieldId, "Village");
    ASSERT_EQ(told.all.size(), 1u);
    EXPECT_EQ(dynamic_cast<const DungeonSchedule&>(*told.all[0].msg).evt, "timeup");
}

} // namespace
} // namespace game
