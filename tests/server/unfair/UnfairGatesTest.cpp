// Gates that take a ticket, to whoever opens them and to those who follow.
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/dungeons/ChaosDungeon.h"
#include "server/GameServer.h"
#include "server/accounts/Account.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/server/unfair/UnfairRequests.h"
#include "tests/support/Changeable.h"
#include "tests/support/SkipTime.h"
#include "tests/support/steps/JoinParty.h"

namespace game {
namespace {

using namespace NetMsg;

class UnfairGates : public UnfairRequests {
protected:
    // The hero is in the opener's party, and may follow.
    void openRiftForBoth(TestPlayer& opener) {
        joinParty(hero.there(), opener.there());
        opener.ask(EnterBattleState());
        opener.theirs().inventory.addMaterial(itemNumber("Ticket_ChaosDungeon"), 1);
        opener.ask(ChaosDungeon_StartBattle());
    }
};

TEST_F(UnfairGates, AGateTakesATicket) {
    EXPECT_EQ(hero.refused(ChaosDungeon_StartBattle()), "dungeon.noticket");
    add("Ticket_ChaosDungeon", 1);
    EXPECT_EQ(hero.refused(ChaosDungeon_StartBattle()), "");
    hero.ask(EnterBattleState());
    EXPECT_EQ(count("Ticket_ChaosDungeon"), 0);
    hero.travel("Village");
    EXPECT_EQ(hero.refused(ChaosDungeon_StartBattle()), "dungeon.noticket") << "he was in there alone";
    add("Ticket_ChaosDungeon", 3);
    for (const char* const refusal : {"", "", "dungeon.noticket"}) {
        EXPECT_EQ(hero.refused(ChaosDungeon_StartBattle()), refusal) << "three times a day";
        if (!hero.there().battle) hero.ask(EnterBattleState());
        hero.travel("Village");
    }
    EXPECT_EQ(count("Ticket_ChaosDungeon"), 1);
}

// For a party a gate is open as long as its battle lasts, not until the last one has come.
TEST_F(UnfairGates, AGateStaysOpenForNobodyWhoNeverComes) {
    TestPlayer lazy(game, "Lazy", "Crusader", 30);
    openRiftForBoth(lazy);
    for (const char* const refusal : {"", "dungeon.noticket"}) {
        EXPECT_EQ(hero.refused(ChaosDungeon_StartBattle()), refusal);
        if (*refusal) break;
        hero.ask(EnterBattleState());
        hero.there().battle->course->end(0);
        hero.travel("Village");
    }
}

// He would have the Rift for himself, without a ticket.
TEST_F(UnfairGates, AGateClosesBeforeWhoComesTooLate) {
    TestPlayer opener(game, "Opener", "Crusader", 30);
    openRiftForBoth(opener);
    opener.ask(EnterBattleState());
    hero.ask(ChaosDungeon_StartBattle());
    ASSERT_EQ(hero.there().fieldId, "Rift");
    opener.there().battle->course->end(0);
    TestEngine::frames(2);
    EXPECT_EQ(hero.there().fieldId, "Village");
}

// His friends have won by his ticket.
TEST_F(UnfairGates, WhoHasOpenedAGateHasHisPartWhenHeComesTooLate) {
    TestPlayer opener(game, "Opener", "Crusader", 30);
    openRiftForBoth(opener);
    hero.ask(ChaosDungeon_StartBattle());
    hero.ask(EnterBattleState());
    const std::size_t before = mailboxes.of(opener.there()).mails.size();
    hero.there().battle->course->end(0);
    TestEngine::frames(2);
    EXPECT_EQ(opener.there().fieldId, "Village");
    EXPECT_EQ(mailboxes.of(opener.there()).mails.size(), before + 1);
}

// His friends have begun without him, as he was long on his way, and given up.
TEST_F(UnfairGates, WhoHasOpenedAGateFindsItOpen) {
    TestPlayer opener(game, "Opener", "Crusader", 30);
    openRiftForBoth(opener);
    hero.ask(ChaosDungeon_StartBattle());
    hero.ask(EnterBattleState());
    EXPECT_TRUE(TestHero::play([&] { return hero.there().battle->course->hasBegun(); }, 40));
    hero.travel("Village");
    TestEngine::frames(2);
    EXPECT_EQ(opener.there().fieldId, "Rift");
    EXPECT_EQ(hero.refused(ChaosDungeon_StartBattle()), "") << "he has thought better of it";
    opener.ask(EnterBattleState());
    EXPECT_FALSE(opener.there().battle->course->isOver());
}

TEST_F(UnfairGates, WhoHasOpenedAGateMayRestThere) {
    TestPlayer opener(game, "Opener", "Crusader", 30);
    openRiftForBoth(opener);
    opener.ask(EnterBattleState());
    beginFight({&opener});
    changeable(Data::LoadedTable<GameParameters>()).party.maxPartyNum = 1;
    skipSeconds(121);
    EXPECT_EQ(hero.refused(ChaosDungeon_StartBattle()), "guilddungeon.full");
    EXPECT_EQ(opener.there().fieldId, "Rift");
}

// He is not there when his friends win by his ticket.
TEST_F(UnfairGates, WhoHasOpenedAGateHasHisPartWhenHeLosesHisLine) {
    TestPlayer opener(game, "Opener", "Crusader", 30);
    openRiftForBoth(opener);
    const uint64_t id = opener.team->Id();
    for (TestPlayer* const each : std::initializer_list<TestPlayer*>{&opener, &hero}) {
        if (each == &hero) each->ask(ChaosDungeon_StartBattle());
        each->ask(EnterBattleState());
    }
    const std::size_t before = mailboxes.of(opener.there()).mails.size();
    opener.there().setAccount(nullptr);
    hero.there().battle->course->end(0);
    EXPECT_EQ(mailboxes.of(game.server, id).mails.size(), before + 1);
}

// Friends would open one gate each day with a ticket that they keep.
TEST_F(UnfairGates, WhoHasOpenedAGateForAFriendHasNoTicketAgain) {
    TestPlayer opener(game, "Opener", "Crusader", 30);
    openRiftForBoth(opener);
    opener.ask(EnterBattleState());
    hero.ask(ChaosDungeon_StartBattle());
    hero.ask(EnterBattleState());
    const uint64_t account = opener.there().account->id;
    opener.there().connection.Close();
    TestEngine::frames(2);
    skipSeconds(121);
    const TestPlayer back(game, "Opener", "Crusader", 30, account);
    EXPECT_EQ(back.there().fieldId, "Village");
    EXPECT_EQ(back.theirs().inventory.countMaterial(itemNumber("Ticket_ChaosDungeon")), 0);
}

} // namespace
} // namespace game
