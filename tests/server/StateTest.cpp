/*
 * Checks how pieces of state that belong to a character, an account or the whole server are handed
 * out, saved and read again. Small subjects are declared once for the program, and each test opens
 * one or more games on the same folder, where the end of one game and the start of the next play a
 * restart. Between two games a test may change the saved rows directly in the database. No game
 * may be open on the folder then, since it would hold its own copy.
 */
#include "server/State.h"

#include <gmock/gmock.h>

#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/social/Families.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

// Whoever has nothing saved gets the text that stands here, so "blank" in a test means that
// nothing was read.
struct Notes {
    std::string text = "blank";
    void sync(ISynchronizer& s) { s.sync("text", text); }
};
// It has no sync, so it lives only as long as the server: after a restart the number is 0 again.
struct Guess {
    int32_t number = 0;
};
// The text is the name under which the rows are saved, and it must be unique in the whole program.
const CharacterState<Notes> diary("test.diary");
const AccountState<Notes> letters("test.letters");
const SharedState<Notes> board("test.board");
const CharacterState<Guess> guess("test.guess");

class StateTest : public testing::Test {
protected:
    // What is saved of the subject.
    Bytes rowOf(const char* subject) const {
        // Opens the file anew, so it sees only what has been committed. If there is no row of that
        // name, at throws and the test fails.
        return std::get<0>(Database(folder.path / "accounts.db")
                               .select<Bytes>("SELECT row FROM states WHERE subject = ?", subject)
                               .at(0));
    }
    void replace(const char* subject, const Bytes& row) const {
        Database database(folder.path / "accounts.db");
        database.run("UPDATE states SET row = ? WHERE subject = ?", row, subject);
        database.commit();
    }

    TestEngine engine;
    const TempFolder folder;
};

TEST_F(StateTest, EachOwnerHasItsOwnAlsoAtTheNextStart) {
    uint64_t hunter = 0;
    {
        TestGame game(folder.path);
        const TestPlayer player(game, "Hunter", "Crusader"), other(game, "Baker", "Crusader");
        hunter = player.team->Id();
        EXPECT_EQ(diary.of(player.there()).text, "blank");
        diary.of(player.there()).text = "wolves";
        letters.of(player.there()).text = "from Ann";
        board.of(player.there()).text = "welcome";
        guess.of(player.there()).number = 3;
        // Asking by player and asking by the number of his character lead to the same object.
        EXPECT_EQ(guess.of(game.server, hunter).number, 3);
        EXPECT_EQ(diary.of(other.there()).text, "blank");
        EXPECT_EQ(letters.of(other.there()).text, "blank");
        EXPECT_EQ(board.of(other.there()).text, "welcome");
    }
    { // nobody asks for them here, and the account is written again
        TestGame game(folder.path);
        const TestPlayer player(game, "Hunter", "Crusader");
        // Changing the gold makes the account be written. The subjects that nobody touched in this
        // game have to survive that.
        player.theirs().team.gold = 4711;
    }
    TestGame game(folder.path);
    EXPECT_EQ(diary.of(game.server, hunter).text, "wolves"); // nobody plays him
    EXPECT_EQ(letters.of(*game.server.accounts.ownerOf(hunter)).text, "from Ann");
    EXPECT_EQ(board.of(game.server).text, "welcome");
    EXPECT_EQ(guess.of(game.server, hunter).number, 0);
    // For a number that no character has there is no blank state, but an exception.
    EXPECT_THROW(diary.of(game.server, 12345), InvalidOperationException);
}

// Whom nobody plays is written, too, when a subject of his was asked for.
TEST_F(StateTest, WhoIsAwayGetsWhatOthersBring) {
    uint64_t hunter = 0;
    {
        TestGame game(folder.path);
        // The player lives only until the end of this statement, so he is away when the game
        // closes.
        hunter = TestPlayer(game, "Hunter", "Crusader").team->Id();
    }
    {
        TestGame game(folder.path);
        diary.of(game.server, hunter).text = "a gift";
    }
    TestGame game(folder.path);
    EXPECT_EQ(diary.of(game.server, hunter).text, "a gift");
}

TEST_F(StateTest, ADamagedOneDoesNotLoseTheOthers) {
    uint64_t hunter = 0;
    // Fills two subjects and the gold, and ends the game, so that all of it is on disk when it
    // returns.
    const auto play = [&] {
        TestGame game(folder.path);
        const TestPlayer player(game, "Hunter", "Crusader");
        hunter = player.team->Id();
        diary.of(player.there()).text = "wolves";
        letters.of(player.there()).text = "from Ann";
        player.theirs().team.gold = 4711;
    };
    // Only the damaged subject begins anew as blank. The letters and the gold must be whole, and
    // the log must say something.
    const auto expectOthers = [&] {
        const LogCapture log;
        TestGame game(folder.path);
        EXPECT_EQ(diary.of(game.server, hunter).text, "blank");
        EXPECT_EQ(letters.of(*game.server.accounts.ownerOf(hunter)).text, "from Ann");
        EXPECT_EQ(game.server.accounts.character(hunter)->team.gold, 4711);
        EXPECT_THAT(log.lines(), testing::Not(testing::IsEmpty()));
    };
    play();
    // Bytes that no Notes would write. They are moved to a row of their own, with a number at the
    // end of its name.
    const Bytes foreign = Row::of({0xFF, 0xFF, 0xFF});
    replace("test.diary", foreign);
    expectOthers(); // what it does not understand is kept
    EXPECT_EQ(rowOf("test.diary.damaged1"), foreign);

    // Writes a good diary once more, so that a second damage can follow. It gets the number 2, and
    // the first one is not overwritten.
    play();
    // Only one letter changes, and "Wolves" would be a perfectly readable text. It must be found
    // damaged all the same.
    Bytes damaged = rowOf("test.diary");
    *std::ranges::search(damaged, std::string_view("wolves")).begin() = 'W';
    replace("test.diary", damaged);
    expectOthers();
    EXPECT_EQ(rowOf("test.diary.damaged2"), damaged);
}

// Packets hold no such lists.
TEST_F(StateTest, AllFamiliesAreThereAgainHoweverMany) {
    constexpr std::size_t many = 30'001;
    {
        const TestGame game(folder.path);
        auto& all = families.of(game.server).relations.edit();
        while (all.size() < many) all.push_back(std::make_shared<FamilySchema>());
    }
    const TestGame game(folder.path);
    EXPECT_EQ(families.of(game.server).relations.size(), many);
}

// Counts how often it is gone through, which is what saving has to do in order to find out whether
// something changed.
struct Compared {
    static inline int times = 0;
    void sync(ISynchronizer&) { ++times; }
};
const SharedState<Compared> compared("test.compared");

TEST_F(StateTest, WhoOnlyLooksDoesNotHaveItCompared) {
    const TestGame game;
    // Creates the subject and has it saved once, so that the counter below starts with nothing
    // left to do.
    compared.of(game.server);
    game.server.accounts.saveAndRest();
    Compared::times = 0;
    // Unlike of, which hands it out for changing and so costs one comparison at the next save,
    // seenBy promises to change nothing and costs none.
    compared.seenBy(game.server);
    game.server.accounts.save();
    EXPECT_EQ(Compared::times, 0);
    compared.of(game.server);
    game.server.accounts.save();
    EXPECT_EQ(Compared::times, 1);
}

TEST_F(StateTest, NoTwoSubjectsHaveOneName) {
    // The name is taken by diary above. That this one has another type makes no difference.
    EXPECT_THROW(CharacterState<Guess>("test.diary"), InvalidOperationException);
}

} // namespace
} // namespace game
