// Whoever loses his connection in a battle may come back to it for a while, as his friends and rivals do
// without him.
#include <array>
#include <initializer_list>
#include <memory>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/characters/presets/MonsterPresetTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/base/ServerError.h"
#include "messages/battle/EnterBattle.h"
#include "messages/moba/MobaEvents.h"
#include "server/accounts/Account.h"
#include "server/battle/ways/Tickets.h"
#include "server/battle/ways/WaysBack.h"
#include "tests/server/battle/TwoFighters.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestItems.h"
#include "tests/support/battle/Scratch.h"

namespace game {
namespace {

using namespace NetMsg;

// A lost line is played by setAccount(nullptr), and a return by a new TestHero or TestPlayer with
// the same name and account number. So each test copies the number before the cut, while the
// player still has his account, and afterwards asks the new object, not the fixture's old one.
class BackInBattle : public TwoFighters {
protected:
    // The ticket has to be in Anna's inventory before she can use it, and both are led to the Rift
    // first, so that it is used where they are about to enter.
    void openRift() { // by Anna's ticket, for both
        const auto ticket = itemNumber("Ticket_ChaosDungeon");
        anna.theirs().inventory.addMaterial(ticket, 1);
        lead("Rift");
        Tickets::useThing(anna.there(), ItemType{ticket});
    }
};

// Bert has been led to the hall but has not asked to enter when his line is cut. Anna is inside
// already, so his return has to find her battle and not open a second one.
TEST_F(BackInBattle, WhoLosesHisLineOnTheWayFollowsHisFriends) {
    const uint64_t account = bert.there().account->id;
    lead("OgreHall");
    anna.ask(EnterBattleState());
    bert.there().setAccount(nullptr);
    const TestHero back(game, "Bert", "Crusader", 10, account);
    EXPECT_EQ(back.there().battle, anna.there().battle);
}

// Whoever loses his connection is led back into the battle. If he has fallen there, he still lies there.
TEST_F(BackInBattle, WhoLosesHisLineComesBackToHisFriends) {
    const uint64_t account = bert.there().account->id;
    lead("OgreHall");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    // Listens before time goes on, as the loop below waits for the first such message to reach
    // Anna's client.
    const Heard<AreaPreparedNotify> prepared(anna.client);
    ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 3));
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    ASSERT_TRUE(fights(anna, 10));
    // The first cut comes in the middle of the fight. Anna stays inside, so her battle can be
    // compared by its address after his return.
    bert.there().setAccount(nullptr);
    TestHero::wait(2);
    const TestHero back(game, "Bert", "Crusader", 10, account);
    EXPECT_EQ(back.there().battle, anna.there().battle);
    // Now he falls on the server and is cut at once. The second return must bring back the same
    // battle, but not a fresh unit.
    back.there().unit()->setCurHp(0);
    back.there().setAccount(nullptr);
    const TestHero fallen(game, "Bert", "Crusader", 10, account);
    EXPECT_EQ(fallen.there().battle, anna.there().battle);
    // Both sides are asked: the unit the server keeps for him and the one his own client shows.
    for (const Monster* const each : {fallen.there().unit(), fallen.unit()}) EXPECT_TRUE(each->IsDead());
}

// People come and go in the last two for hours, and he may be the only one there.
TEST_F(BackInBattle, WhoLosesHisLineGoesOnWhereHeWas) {
    struct Case {
        const char *field, *name;
        bool isAlone;
    };
    // Each case takes the next number, 31 to 34, so that nobody comes back as somebody of an
    // earlier case.
    uint64_t account = 30;
    skipToHour(12);
    for (const Case& each : {Case{"TrainingGround", "Carl", false}, Case{"WolfDen", "Dora", false},
                             Case{"CrystalCave", "Emil", true}, Case{"Borderland", "Fred", true}}) {
        SCOPED_TRACE(each.field);
        {
            // He lives only to the end of this block, so his old client is gone before the new one
            // takes the same account.
            const TestPlayer player(game, each.name, "Crusader", 10, ++account);
            // The cast gives both elements the same pointer type; without it the compiler could
            // not deduce the type of the list.
            for (const TestPlayer* const one : {&player, static_cast<const TestPlayer*>(&anna)}) {
                // Where he is to be alone Anna stays out, so nobody is left there to keep the
                // place going while he is away.
                if (each.isAlone && one == &anna) continue;
                one->there().goTo(each.field, {}, room);
                one->there().pushWaiting();
                NetMsgExtension::Request(EnterBattleState(), one->client);
            }
            // The cut has to wait until the server has put him into a battle. Before that he would
            // be lost on the way, which is another case.
            ASSERT_TRUE(TestPlayer::soon([&] { return player.there().battle != nullptr; }));
            player.there().setAccount(nullptr);
        }
        TestHero::wait(1);
        const TestPlayer back(game, each.name, "Crusader", 10, account);
        // Field and room are compared, not the battle: what counts here is that he is not sent
        // home or into another room.
        EXPECT_EQ(back.there().fieldId, each.field);
        EXPECT_EQ(back.there().room, room);
    }
}

// Friends often share a line. Else who has opened the gate has neither his ticket nor a reward.
TEST_F(BackInBattle, AllWhoLoseTheirLinesTogetherGoOnWhereTheyWere) {
    // Both numbers are taken now, since both players lose their accounts below.
    const std::array accounts{anna.there().account->id, bert.there().account->id};
    openRift();
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    ASSERT_TRUE(TestHero::play([&] { return course(anna).hasBegun(); }, 10));
    // Nobody stays inside to compare with, so the battle's number is kept. Its address would prove
    // nothing, as a new battle may lie where an old one has been.
    const uint64_t battle = anna.there().battle->simulation.id();
    for (const TestHero* const each : {&anna, &bert}) each->there().setAccount(nullptr);
    TestHero::wait(2);
    // Both are back before either is checked, so the second one's return must not disturb what the
    // first has found.
    const TestHero first(game, "Anna", "Crusader", 10, accounts[0]),
        second(game, "Bert", "Crusader", 10, accounts[1]);
    for (const TestHero* const each : {&first, &second}) {
        ASSERT_TRUE(each->there().battle);
        EXPECT_EQ(each->there().battle->simulation.id(), battle);
    }
}

// Friends would come back just to read that their time is over, and have lost their entries.
TEST_F(BackInBattle, WhoCannotWinAnyMoreHasHisEntryInstead) {
    const std::array accounts{anna.there().account->id, bert.there().account->id};
    const FieldData& training = *Data::FieldTable()->Get("TrainingGround");
    // Entries are counted for the field's kind of content and for the current game day, and are
    // read from the player given, as Anna and Bert are other objects after their return.
    const auto entries = [&](const TestPlayer& player) {
        return player.theirs().GetTicketRemain(training.GetContentType(), TimeUtil::getGameDay());
    };
    // Counted before the entry is used up below. The same number at the end therefore means that
    // it has been given back.
    const int32_t had = entries(anna);
    lead("TrainingGround");
    for (TestHero* const each : {&anna, &bert}) {
        Tickets::use(each->there(), training);
        each->ask(EnterBattleState());
    }
    ASSERT_TRUE(TestHero::play([&] { return course(anna).hasBegun(); }, 10));
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    ASSERT_TRUE(fights(anna, 10));
    // Without brains the monsters do not fight, so nobody falls and only the time decides.
    for (Entity& entity : anna.there().battle->world().getEntities()) {
        if (Monster* const unit = entity.asMonster()) unit->setBrain(nullptr);
    }
    // This must run to its full 100: if the course closed to newcomers or ended earlier, the
    // condition would become true and the test would stop here. So the battle is still open at the
    // moment they are cut.
    ASSERT_FALSE(
        TestHero::play([&] { return !course(anna).hasTimeForNewcomers() || course(anna).isOver(); }, 100));
    for (const TestHero* const each : {&anna, &bert}) each->there().setAccount(nullptr);
    // The time left when they were cut has to pass without them. After these 100 the battle is no
    // longer worth a return.
    TestHero::wait(100);
    // One after the other, as each of them lives for one pass only: 0 is Anna, 1 is Bert, in the
    // order of accounts.
    for (const std::size_t i : {0, 1}) {
        const TestPlayer back(game, i == 0 ? "Anna" : "Bert", "Crusader", 10, accounts[i]);
        EXPECT_EQ(back.there().fieldId, "Village");
        EXPECT_EQ(entries(back), had);
    }
}

// Between two blows they would wait until all their skills and herbs are ready, and beat any boss. A third
// one who is on his way, and never arrives, changes nothing.
TEST_F(BackInBattle, FriendsCannotPauseThemAgainAndAgain) {
    const auto ticket = itemNumber("Ticket_ChaosDungeon");
    uint64_t account = 30;
    for (const char* const field : {"OgreHall", "Rift"}) {
        SCOPED_TRACE(field);
        // Elements in braces are evaluated from left to right, so the first field gets 31 and 32
        // and the second one 33 and 34. The names are made after both steps and share the later
        // number: Carl32 and Dora32, then Carl34 and Dora34. Thus the second field knows nothing
        // of the pauses in the first.
        const std::array accounts{++account, ++account};
        const std::array names{format("Carl{0}", account), format("Dora{0}", account)};
        uint64_t battle = 0;
        // Both are cut together, for a pause needs a moment in which nobody is left to fight.
        const auto cut = [&](const TestHero& one, const TestHero& other) {
            for (const TestHero* const each : {&one, &other}) each->there().setAccount(nullptr);
        };
        {
            // These two end with the block, so that the loop below can make new ones with the same
            // accounts.
            TestHero first(game, names[0], "Crusader", 10, accounts[0]),
                second(game, names[1], "Crusader", 10, accounts[1]);
            for (const TestHero* const each : {&first, &second}) each->there().goTo(field, {}, room);
            first.theirs().inventory.addMaterial(ticket, 1);
            Tickets::useThing(first.there(), ItemType{ticket});
            // Anna is the third one: she is sent to the field and room but never asks to enter.
            anna.there().goTo(field, {}, room);
            for (TestHero* const each : {&first, &second}) each->ask(EnterBattleState());
            // The limit is 40 and not 10 as elsewhere, which leaves time for a course that waits
            // for Anna at first.
            ASSERT_TRUE(TestHero::play([&] { return course(first).hasBegun(); }, 40));
            battle = first.there().battle->simulation.id();
            cut(first, second);
        }
        // One cut has been made above, and each pass makes another after its check. So the returns
        // after the first and the second cut find the old battle, and the one after the third does
        // not.
        for (const bool isThere : {true, true, false}) {
            TestHero::wait(1);
            const TestHero first(game, names[0], "Crusader", 10, accounts[0]),
                second(game, names[1], "Crusader", 10, accounts[1]);
            // The battle is read in the last pass, too: he is in another one then, with another
            // number.
            EXPECT_EQ(first.there().battle->simulation.id() == battle, isThere);
            cut(first, second);
        }
    }
}

// He has put his phone aside, and is still in the last one.
TEST_F(BackInBattle, FriendsComeBackThoughAnotherReadsHowTheLastOneEnded) {
    const std::array accounts{anna.there().account->id, bert.there().account->id};
    TestHero carl(game, "Carl", "Crusader", 10);
    lead("OgreHall");
    carl.there().goTo("OgreHall", {}, room);
    for (TestHero* const each : {&anna, &bert, &carl}) each->ask(EnterBattleState());
    // Carl's battle is decided now, but he stays in it. From here on the same field and room have
    // an old battle with him and a new one for his friends.
    course(carl).end(BattleRules::characterSide);
    lead("OgreHall");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    ASSERT_TRUE(TestHero::play([&] { return course(anna).hasBegun(); }, 10));
    // Taken after the second entry, so it is the number of the new battle. A search by field and
    // room alone could as well end at Carl's.
    const uint64_t battle = anna.there().battle->simulation.id();
    for (const TestHero* const each : {&anna, &bert}) each->there().setAccount(nullptr);
    TestHero::wait(2);
    const TestHero first(game, "Anna", "Crusader", 10, accounts[0]),
        second(game, "Bert", "Crusader", 10, accounts[1]);
    for (const TestHero* const each : {&first, &second})
        EXPECT_EQ(each->there().battle->simulation.id(), battle);
}

// One of them would go home as the last one, so that it did not count.
TEST_F(BackInBattle, FriendsCannotPauseThemByAThirdOneEither) {
    const std::array accounts{anna.there().account->id, bert.there().account->id};
    TestHero carl(game, "Carl", "Crusader", 10);
    lead("OgreHall");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    ASSERT_TRUE(TestHero::play([&] { return course(anna).hasBegun(); }, 10));
    const uint64_t battle = anna.there().battle->simulation.id();
    // The order matters: Carl enters while the friends are still there, they are cut while he is
    // inside, and he goes home as the last one. So the battle is never left by a cut alone, and
    // the pause has to count all the same.
    const auto pause = [&](const TestHero& first, const TestHero& second) {
        carl.there().goTo("OgreHall", {}, room);
        carl.ask(EnterBattleState());
        for (const TestHero* const each : {&first, &second}) each->there().setAccount(nullptr);
        carl.there().goHome();
    };
    // The first of three pauses. The loop makes the second and third after its first two returns,
    // so the third return is the one that comes too late.
    pause(anna, bert);
    for (const bool isThere : {true, true, false}) {
        TestHero::wait(1);
        const TestHero first(game, "Anna", "Crusader", 10, accounts[0]),
            second(game, "Bert", "Crusader", 10, accounts[1]);
        EXPECT_EQ(first.there().battle->simulation.id() == battle, isThere);
        // After the last return they are no longer in the old battle, so there is nothing left to
        // pause.
        if (isThere) pause(first, second);
    }
}

// A phone needs its time to load. Else their battle would be gone, and the fallen on his feet.
TEST_F(BackInBattle, WhoIsBackInTimeFindsThingsAsTheyWere) {
    const std::array accounts{anna.there().account->id, bert.there().account->id};
    lead("OgreHall");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    ASSERT_TRUE(TestHero::play([&] { return course(anna).hasBegun(); }, 10));
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    ASSERT_TRUE(fights(anna, 10));
    // The boss must not strike while they are away or loading, or Anna could fall as well and the
    // last two checks would not tell her from Bert.
    anna.there().battle->world().findBoss()->setBrain(nullptr);
    // Bert falls before the cut, so that there is something to remember about him when both are
    // gone.
    bert.there().unit()->setCurHp(0);
    const uint64_t battle = anna.there().battle->simulation.id();
    for (const TestHero* const each : {&anna, &bert}) each->there().setAccount(nullptr);
    // They return 5 before patience ends, but ask to enter only 20 later, which is 15 after it
    // would have ended. So their return itself has to stop that clock.
    TestHero::wait(WaysBack::patience - 5);
    // Here a TestPlayer stands for a phone that is still loading: he is back, but enters only when
    // the loop below asks for him.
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
TEST_F(BackInBattle, WhoComesBackAsTheyWinBeginsNoOtherOne) {
    const uint64_t account = bert.there().account->id;
    const FieldData& hall = *Data::FieldTable()->Get("OgreHall");
    const auto entries = [&](const TestPlayer& player) {
        return player.theirs().GetTicketRemain(hall.GetContentType(), TimeUtil::getGameDay());
    };
    const int32_t had = entries(bert);
    lead("OgreHall");
    // Only Bert uses an entry, after it has been counted, so that there is one he could lose.
    Tickets::use(bert.there(), hall);
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    bert.there().setAccount(nullptr);
    // As a TestPlayer he is back in the hall but has not asked to enter, so the battle can end
    // before he gets there.
    const TestPlayer back(game, "Bert", "Crusader", 10, account);
    ASSERT_EQ(back.there().fieldId, "OgreHall");
    course(anna).end(BattleRules::characterSide);
    // The server needs a frame or two to notice the end and to lead him home.
    TestEngine::frames(2);
    EXPECT_EQ(back.there().fieldId, "Village");
    EXPECT_EQ(entries(back), had);
}

// What he had at the cut has to come back with him: his side, his low health and the skills that
// are not ready yet. What happens to the unit he leaves behind must not count as a kill for
// anybody.
TEST_F(BackInBattle, WhoLosesHisLineComesBackToHisSideOfAMatch) {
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
    // Kept as a number, since the unit itself will be gone by the time it is compared.
    const int32_t side = bert.there().unit()->teamFlag;
    scratch(anna, *bert.there().unit());
    // The server has to count Bert as being in a fight when he is cut, as this is the case in
    // which his unit stays behind.
    ASSERT_TRUE(TestHero::play([&] { return anna.there().battle->isDisturbed(bert.there()); }, 3));
    bert.there().unit()->setCurHp(20);
    // 30 is longer than the 12 waited below, so the skill cannot have become ready in the meantime
    // by itself.
    bert.there().unit()->addCooltime(10, 30, false);
    const Heard<MobaKillNotify> kills(anna.client);
    bert.there().setAccount(nullptr);
    // A player's unit is found by the number of his team, here and after the wait.
    Monster* const left = anna.there().battle->world().findMonster(bert.team->Id());
    ASSERT_TRUE(left) << "who cuts it before he falls stands there for a while";
    left->setCurHp(10);
    TestHero::wait(12);
    EXPECT_FALSE(anna.there().battle->world().findMonster(bert.team->Id()));
    EXPECT_TRUE(kills.all.empty()) << "nobody has struck him";
    const TestHero back(game, "Bert", "Crusader", 10, account);
    ASSERT_EQ(back.there().battle, anna.there().battle);
    EXPECT_EQ(back.there().unit()->teamFlag, side);
    // Half is a wide bound: he left with 20 and his unit was brought down to 10, so a healed one
    // would be far above it.
    EXPECT_LT(back.there().unit()->getCurHpRatio(), 0.5f) << "nor does that heal";
    for (const Monster* const each : {back.there().unit(), back.unit()})
        EXPECT_TRUE(each->getCooltime(10)) << "nor are his skills ready by that";
}

// A side whose only player loses his line for some seconds has not lost yet.
TEST_F(BackInBattle, AMatchAwaitsWhoWasAloneOnHisSide) {
    const uint64_t account = bert.there().account->id;
    lead("TwinTowers");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(anna.client);
    const Heard<MobaResultNotify> results(anna.client);
    const Heard<ServerError> told(anna.client);
    ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 5));
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    ASSERT_TRUE(fights(anna, 20));
    // Anna's fall is put down to Bert, so that the score at the end cannot favour her side by play
    // alone.
    course(anna).died(*anna.there().unit(), bert.there().unit());
    bert.there().setAccount(nullptr);
    TestHero::wait(30);
    EXPECT_TRUE(results.all.empty());
    // One message in all of the 30 waited: she is told once, not again and again.
    ASSERT_EQ(told.all.size(), 1u);
    EXPECT_EQ(told.all[0].msg, "match.awaited");
    const TestHero back(game, "Bert", "Crusader", 10, account);
    ASSERT_EQ(back.there().battle, anna.there().battle);
    // Together with the 30 above this is 65 without a result, so his return has ended the waiting
    // and not just put it off.
    TestHero::wait(35);
    EXPECT_TRUE(results.all.empty());
    back.there().setAccount(nullptr);
    // Gone for a second time, he is waited for again, but the match has to be decided within 35.
    ASSERT_TRUE(TestHero::play([&] { return !results.all.empty(); }, 35)) << "nobody waits for ever";
    EXPECT_EQ(results.all[0].winTeamFlag, anna.there().unit()->teamFlag);
    const MobaBattleParam& param = *results.all[0].param;
    const bool isRed = anna.there().unit()->teamFlag == 0;
    // Side 0 is the red one. The score is compared with the side and not with fixed numbers, so it
    // holds whichever side Anna was given.
    EXPECT_EQ(param.redTeamScore > param.blueTeamScore, isRed) << "by which players see who has won";
}

// Without a side he would be among those who watch: he could strike both sides, and nobody could strike him.
TEST_F(BackInBattle, NobodyComesBackToAMatchThatHasNoSideForHim) {
    const uint64_t account = bert.there().account->id;
    lead("TwinTowers");
    // He is cut before Anna opens the match, so it has never given him a side. In the OgreHall the
    // same order brings him back to his friend.
    bert.there().setAccount(nullptr);
    anna.ask(EnterBattleState());
    const TestHero back(game, "Bert", "Crusader", 10, account);
    EXPECT_EQ(back.there().fieldId, "Village");
}

// Everybody who is there in the end has the whole reward, so a full party takes in nobody else.
TEST_F(BackInBattle, WhoLosesHisLineFindsHisPlaceInAFullPartyTaken) {
    const uint64_t account = bert.there().account->id;
    TestHero next(game, "Next", "Crusader", 10);
    // With two places Anna and Next are a full party, and Bert would be the third.
    changeable(Data::LoadedTable<GameParameters>()).party.maxPartyNum = 2;
    lead("Rift");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    bert.there().setAccount(nullptr);
    next.there().goTo("Rift", {}, room);
    next.ask(EnterBattleState());
    // Without this the last check would prove nothing, as Bert may only be turned away if Next
    // really has his place.
    ASSERT_EQ(next.there().battle, anna.there().battle);
    const TestHero back(game, "Bert", "Crusader", 10, account);
    EXPECT_EQ(back.there().fieldId, "Village");
}

// Otherwise a cut line would save everybody who is about to fall.
TEST_F(BackInBattle, NobodyHealsByLosingHisLine) {
    const uint64_t account = bert.there().account->id;
    lead("OgreHall");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    bert.there().unit()->setCurHp(20);
    bert.there().setAccount(nullptr);
    // The clock goes on for a minute without him, and his health must still be exactly what it was
    // at the cut.
    skipSeconds(60);
    const TestHero back(game, "Bert", "Crusader", 10, account);
    EXPECT_EQ(back.there().battle, anna.there().battle);
    EXPECT_FLOAT_EQ(back.there().unit()->getCurHp(), 20);
}

// A player who loses his line while he reads the result would take part in the next battle without a ticket.
TEST_F(BackInBattle, NobodyComesBackIntoTheNextBattle) {
    const uint64_t account = bert.there().account->id;
    lead("OgreHall");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    course(anna).end(BattleRules::characterSide);
    bert.there().setAccount(nullptr);
    // Anna goes by the village and back into the same field and room, so her next battle is just
    // where Bert was lost. Only the battle itself tells the two apart.
    anna.travel("Village");
    anna.there().goTo("OgreHall", {}, room);
    anna.there().pushWaiting();
    anna.ask(EnterBattleState());
    const TestHero back(game, "Bert", "Crusader", 10, account);
    EXPECT_EQ(back.there().fieldId, "Village");
}

// Otherwise players could take turns, and more of them than there are places would fight the boss.
TEST_F(BackInBattle, NobodyComesBackWhenOthersHaveTakenHisPlace) {
    changeable(*Data::FieldTable()->Get("StoneCircle")).maxUser = 2;
    const TestHero carl(game, "Carl", "Crusader", 10);
    const uint64_t account = bert.there().account->id;
    lead("StoneCircle");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    bert.there().setAccount(nullptr);
    // Carl is on his way and has not entered, yet his place counts already: with Anna he makes the
    // 2 that are allowed.
    carl.there().goTo("StoneCircle", {}, room);
    const TestHero back(game, "Bert", "Crusader", 10, account);
    EXPECT_EQ(back.there().fieldId, "Village");
}

} // namespace
} // namespace game
