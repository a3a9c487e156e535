#include "server/accounts/Copies.h"

#include <gmock/gmock.h>

#include "core/generic/Exception.h"
#include "data/rewards/CashPurchaseInfo.h"
#include "server/GameServer.h"
#include "server/Opening.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Database.h"
#include "server/subjects/Mailbox.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;
using testing::ThrowsMessage;

class CopiesTest : public testing::Test {
protected:
    // Both have so much gold and so many letters.
    void play(int32_t gold, std::size_t letters) const {
        TestGame game(folder.path);
        for (const char* const name : {"Ann", "Bob"}) {
            const TestPlayer player(game, name, "Crusader", 1, *name);
            player.theirs().team.gold = gold;
            auto& mails = mailboxes.of(player.there()).mails.edit();
            mails.clear();
            while (mails.size() < letters) mails.push_back(Mailbox::write(player.team->Id(), MailType::Gift));
        }
    }
    void copy(const std::string& to) const { fs::copy_file(folder.path / "accounts.db", folder.path / to); }
    void expect(GameServer& server, const char* name, int32_t gold, std::size_t letters) const {
        const auto team = server.accounts.character(Text(name));
        ASSERT_TRUE(team) << name;
        EXPECT_EQ(team->team.gold, gold) << name;
        EXPECT_EQ(mailboxes.of(server, team->Id()).mails->size(), letters) << name;
    }

    TestEngine engine;
    const TempFolder folder;
};

TEST_F(CopiesTest, BringBackOneCharacter) {
    play(4711, 3);
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    play(5, 1);
    Copies::bringBack(folder.path, "ann", "2026-01-30");
    {
        TestGame game(folder.path);
        expect(game.server, "Ann", 4711, 3);
        expect(game.server, "Bob", 5, 1);
        const auto bob = game.server.accounts.character(Text("Bob"));
        game.server.accounts.remove(*game.server.accounts.ownerOf(bob->Id()), bob->Id());
        EXPECT_THAT([&] { Copies::bringBack(folder.path, "Ann", "2026-01-30"); },
                    ThrowsMessage<Exception>(HasSubstr("End it first")));
    }
    Copies::bringBack(folder.path, "Bob", "2026-01-30");
    TestGame game(folder.path);
    expect(game.server, "Bob", 4711, 3);
    const TestPlayer player(game, "Bob", "Crusader", 1, 'B');
    EXPECT_EQ(player.team->team.gold, 4711) << "in his own account";
}

// Else whoever deletes a character and asks for him back has his crystals twice.
TEST_F(CopiesTest, BringBackNoCrystalsThatHisAccountHas) {
    const auto crystalsOf = [&](const char* name) {
        TestGame game(folder.path);
        TestPlayer player(game, name, "Crusader", 12, 1);
        player.select(game.server.accounts.character(Text(name))->Id());
        return player.theirs().GetTotalCrystal();
    };
    {
        TestGame game(folder.path);
        const TestPlayer ann(game, "Ann", "Crusader", 12, 1);
        ann.theirs().addCrystal({Platform::Android, {}, 330});
    }
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    EXPECT_EQ(crystalsOf("Heir"), 330);
    Copies::bringBack(folder.path, "Ann", "2026-01-30");
    EXPECT_EQ(crystalsOf("Ann"), 330);
    EXPECT_EQ(crystalsOf("Heir"), 330);
}

TEST_F(CopiesTest, SayWhatStandsInTheWay) {
    play(1, 1);
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    EXPECT_THAT([&] { Copies::bringBack(folder.path, "Ann", "2026-01-29"); },
                ThrowsMessage<Exception>("There is no copy of 2026-01-29, but of: 2026-01-30"));
    EXPECT_THAT([&] { Copies::bringBack(folder.path, "Eve", "2026-01-30"); },
                ThrowsMessage<Exception>("Nobody was called Eve on 2026-01-30"));
}

// Else all players would begin anew.
TEST_F(CopiesTest, TakeThePlaceOfTheAccountsOnlyWhenTheyCanBeRead) {
    play(4711, 1);
    const auto start = [&] {
        TestGame game(folder.path);
        openAtOnce(game.server);
    };
    folder.write("restore.db", "of something else");
    EXPECT_THAT(start, ThrowsMessage<Exception>(HasSubstr("restore.db has no accounts")));
    fs::remove(folder.path / "restore.db");
    copy("restore.db");
    {
        Database old(folder.path / "restore.db");
        old.run("UPDATE version SET records = 'old'");
        old.commit();
    }
    EXPECT_THAT(start, ThrowsMessage<Exception>(HasSubstr("restore.db is of version old")));
    fs::remove(folder.path / "restore.db");
    TestGame game(folder.path);
    expect(game.server, "Ann", 4711, 1);
}

} // namespace
} // namespace game
