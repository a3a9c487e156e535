/*
 * Checks the life of characters and accounts on a running server: how names are given and kept,
 * what the characters of an account share, and how deleted characters and given-up accounts go
 * when their time is over. Requests go through a test player, and the answers or the server's own
 * state show the result. Waiting is done by moving the clock, followed by frames where a chore has
 * to do the work. The last test opens several servers on one folder, to see in which rows the
 * given-up accounts are kept.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "core/containers/Dictionary.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/loop/FrameLoop.h"
#include "messages/login/SelectTeam.h"
#include "messages/login/Teams.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Database.h"
#include "server/accounts/NewCharacter.h"
#include "server/accounts/Row.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/GivenUpAccounts.h"
#include "server/subjects/guilds/Guilds.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/steps/TakeName.h"

namespace game {
namespace {

using namespace NetMsg;

// The player needs the game and the game needs the engine, so they are declared in this order and
// go in the reverse one.
class CharactersTest : public testing::Test {
protected:
    TestEngine engine;
    TestGame game;
    TestPlayer hero{game, "Trickster", "Crusader", 9};
};

TEST_F(CharactersTest, NoneIsCalledLikeAnother) {
    using enum CreateTeam::Error;
    // The order counts, because a name that is accepted is taken from then on: "IlO" is free, and
    // makes "lI0" a duplicate right after it, as the two look alike. "Trickser" lacks a letter,
    // which is difference enough.
    const std::pair<const char*, CreateTeam::Error> cases[] = {
        {"Trickster", TeamNameExist},
        {"TRICKSTER", TeamNameExist},
        {"Trickst\u0435r", InvalidName},           // a Cyrillic letter
        {"Bird\u2010Man", InvalidName},            // not the hyphen of keyboards
        {"\u0418\u0306\u043E\u0434", InvalidName}, // a letter in two parts
        {"IlO", None},
        {"lI0", TeamNameExist},
        {"Trickser", None}};
    for (const auto& [name, error] : cases) {
        CreateTeam creation;
        creation.teamname = name;
        creation.raceType = RaceType("Crusader");
        EXPECT_EQ(hero.ask(creation).error, error) << name;
    }
}

// What somebody has paid for is there whomever he plays.
TEST_F(CharactersTest, CrystalsBelongToTheAccount) {
    hero.theirs().cash.cash_exe = 330;
    CreateTeam creation;
    creation.teamname = "Second";
    creation.raceType = RaceType("Crusader");
    const auto first = hero.team->Id();
    const auto characters = hero.ask(creation).teamlist;
    // The answer lists all characters of the account, so the new one is the one whose id isn't the
    // first one's.
    const auto second =
        std::ranges::find_if(characters, [=](const auto& each) { return each->teamId != first; });
    hero.select((*second)->teamId);
    EXPECT_EQ(hero.theirs().cash.cash_exe, 330);
    hero.select(first);
    EXPECT_EQ(hero.theirs().cash.cash_exe, 330);
}

// The player looks at his characters as the time of one runs out, and makes another one in its place.
TEST_F(CharactersTest, WhoIsGoneLeavesHisPlaceAndNameAtOnce) {
    CreateTeam creation;
    creation.raceType = RaceType("Crusader");
    for (const char* const name : {"Second", "Third", "Fourth"}) {
        creation.teamname = name;
        EXPECT_EQ(hero.ask(creation).error, CreateTeam::Error::None);
    }
    const auto& rules = Data::LoadedTable<GameParameters>();
    const auto& last = hero.there().account->teams.back();
    // At this level the deleted character stays for the waiting time. Until then his place and his
    // name, which the request still carries, can't be had.
    last->team.level = rules.chrDeletableLevel;
    DeleteTeam farewell;
    farewell.teamId = last->Id();
    hero.ask(farewell);
    EXPECT_NE(hero.ask(creation).error, CreateTeam::Error::None);
    skipSeconds(rules.chrDeleteWaitTime + 1);
    EXPECT_EQ(hero.ask(creation).error, CreateTeam::Error::None);
}

// His friends, who know nothing of his new name, would write to somebody else.
TEST_F(CharactersTest, ANameThatIsChangedIsKeptLikeThatOfADeletedOne) {
    TestPlayer other(game, "Somebody", "Crusader", 9);
    CreateTeam creation;
    creation.raceType = RaceType("Crusader");
    creation.teamname = "trickster";
    using enum BuyItemResultType;
    // From here on "Trickster" is kept for this account. Another player gets neither that name nor
    // a new character with it, whatever the case of its letters, while its old owner may take it
    // back.
    EXPECT_EQ(takeName(hero, "Saint"), Ok);
    EXPECT_EQ(takeName(other, "Trickster"), NameDuplicated);
    EXPECT_EQ(other.ask(creation).error, CreateTeam::Error::TeamNameExist);
    EXPECT_EQ(takeName(hero, "Trickster"), Ok) << "it is still his";
    EXPECT_EQ(takeName(hero, "Saint"), Ok);
    EXPECT_EQ(hero.ask(creation).error, CreateTeam::Error::None) << "for any of his characters";
    EXPECT_EQ(takeName(hero, "Angel"), Ok);
    // "Saint" was given up just before, so one second more than the waiting time sets it free for
    // others.
    skipSeconds(Data::LoadedTable<GameParameters>().chrDeleteWaitTime + 1);
    EXPECT_EQ(takeName(other, "Saint"), Ok);
}

TEST_F(CharactersTest, AnAccountThatIsGivenUpIsGoneAfterItsDays) {
    const auto account = hero.there().account;
    account->guestDevice = "phone";
    account->guestNumber = 7;
    const uint64_t id = hero.team->Id();
    const auto giveUp = [&](const char* device, uint64_t number) {
        return GivenUpAccounts::change(game.server, device, number, true);
    };
    EXPECT_FALSE(giveUp("phone", 7)) << "he plays";
    hero.ask(GoToSelectChr());
    // Each pair has one thing wrong: the number, the device, or a number of zero. Both parts must
    // fit for an account to be given up.
    for (const auto& [device, number] : {std::pair("phone", 8), {"other", 7}, {"phone", 0}})
        EXPECT_FALSE(giveUp(device, number)) << device << number;
    const auto guild = guilds.of(game.server).all[0];
    GuildLife::enter(game.server, *guild, *account->teams[0], GuildMemberType::Member);

    const int64_t days = Data::LoadedTable<GameParameters>().chrDeleteWaitTime;
    // Moving the clock removes nobody by itself. The frames after it are enough for the chores
    // that run once in a second.
    const auto wait = [](int64_t seconds) {
        skipSeconds(seconds);
        TestEngine::frames(2 * Chore::onceInSecond);
    };
    EXPECT_TRUE(giveUp("phone", 7));
    SelectTeam again;
    again.teamId = id;
    EXPECT_EQ(hero.refused(again), "signin.givenup") << "his line is still open";
    // A minute is left of the time. If the second request began it anew, the 120 seconds below
    // would not be enough, and he would still be there; as it is, they end a minute after his
    // time.
    wait(days - 60);
    EXPECT_TRUE(giveUp("phone", 7)) << "once more, which changes nothing";
    EXPECT_TRUE(game.server.accounts.isThere(id) && guild->findMember(id));
    wait(120); // his line is closed
    EXPECT_FALSE(game.server.accounts.isThere(id) || guild->findMember(id));
    EXPECT_FALSE(game.server.accounts.character(Text("Trickster")));
    EXPECT_FALSE(GivenUpAccounts::contains(game.server, *account));
}

// A program gives up thousands in a moment, and they are due in a moment, too.
TEST_F(CharactersTest, ThousandsThatAreGivenUpHaltNobody) {
    // With 25 the last name ends in 'A' + 25, which is still the letter Z. It is also more than
    // the server may remove in the first second.
    constexpr uint64_t many = 25;
    std::vector<uint64_t> ids;
    for (uint64_t number = 1; number <= many; ++number) {
        const auto account = game.server.accounts.guest("phone", number);
        account->teams.push_back(
            createCharacter(format("Guest{0}", char('A' + number)), RaceType("Crusader"), 1));
        // Nobody holds the account after this round, and the mark tells the server that it has
        // something to write.
        account->hasChanged = true;
        ids.push_back(account->teams[0]->Id());
    }
    TestEngine::frames(1);
    for (uint64_t number = 1; number <= many; ++number)
        EXPECT_TRUE(GivenUpAccounts::change(game.server, "phone", number, true));
    skipSeconds(Data::LoadedTable<GameParameters>().chrDeleteWaitTime + 1);
    const auto left = [&] {
        return std::ranges::count_if(ids, [&](uint64_t id) { return game.server.accounts.isThere(id); });
    };
    TestEngine::frames(Chore::onceInSecond);
    // All are due at the same moment, yet some must be left after one second: the work is spread
    // out. Four more seconds have to be enough for the rest.
    EXPECT_GT(left(), 0);
    TestEngine::frames(4 * Chore::onceInSecond);
    EXPECT_EQ(left(), 0);
}

// Nobody keeps such an account, and the next one who comes has its number.
TEST_F(CharactersTest, WhoHasTheNumberOfOneGivenUpStays) {
    // The loop has no body, as each call takes one from the allowance for new beginners. It ends
    // when none is left, and the guest below comes after that.
    while (newBeginners.of(game.server).allows(mostNewBeginners, 3600)) {
    }
    {
        TestPlayer guest(game, "Guest", "Crusader", 1, 77);
        const std::string device = *guest.there().account->guestDevice;
        guest.ask(GoToSelectChr());
        EXPECT_TRUE(GivenUpAccounts::change(game.server, device, 77, true));
        guest.client.Disconnect(DisconnectType::Graceful);
    }
    // Steps of one second let the chores run all along, as a single step of 700 would not.
    for (int second = 0; second < 700; ++second) FrameLoop::step(1);
    const auto next = game.server.accounts.guest("phone", 78);
    EXPECT_FALSE(GivenUpAccounts::contains(game.server, *next));
}

// With each one that a program gives up all would be written to the disk. Earlier servers did that.
TEST(GivenUpGuests, AreSavedOneByOne) {
    const TestEngine engine;
    const TempFolder folder;
    // Gives the guest of that number, and makes his character when he comes for the first time. So
    // it serves both to create him and to find him at a later start.
    const auto accountOf = [](TestGame& game, uint64_t number) {
        const auto account = game.server.accounts.guest("phone", number);
        if (account->teams.empty())
            account->teams.push_back(
                createCharacter(format("Guest{0}", char('A' + number)), RaceType("Crusader"), 1));
        return account;
    };
    {
        TestGame game(folder.path);
        // Writes the older form by hand: one row that holds all accounts with the time at which
        // each was given up. The first start below must take account 1 over from it.
        Dictionary<uint64_t, int32_t> since;
        since[accountOf(game, 1)->id] = static_cast<int32_t>(TimeUtil::GetCurrentUSec());
        Bytes row;
        Row::write(row, [&](ISynchronizer& s) { s.sync("since", since); });
        // Account 1 is written first, so the id in that row belongs to an account which the next
        // start can read.
        game.server.accounts.save();
        game.server.accounts.database().run(
            "INSERT OR REPLACE INTO states VALUES(0, 0, 'givenupaccounts', ?)", row);
        game.server.accounts.database().commit();
    }
    // The second start finds account 1 and gives up number 2, the next ones find all before them
    // and add one more. So the number of accounts given up always equals the number of the start.
    for (uint64_t start = 2; start < 5; ++start) {
        TestGame game(folder.path);
        for (uint64_t number = 1; number < start; ++number)
            EXPECT_TRUE(GivenUpAccounts::contains(game.server, *accountOf(game, number))) << number;
        accountOf(game, start);
        game.server.accounts.save();
        EXPECT_TRUE(GivenUpAccounts::change(game.server, "phone", start, true));
        game.server.accounts.save();
        // The slash in the pattern leaves out the old common row, so only rows of single accounts
        // are counted: two at start 2, one of them taken over from the old form.
        EXPECT_EQ(game.server.accounts.database().select<uint64_t>(
                      "SELECT count(*) FROM states WHERE subject LIKE 'givenupaccounts/%'"),
                  std::vector{std::tuple(start)});
    }
}

} // namespace
} // namespace game
