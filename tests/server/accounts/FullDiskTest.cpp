// What players hear while the server cannot save.
#include "tests/support/FullDisk.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <optional>

#include "core/text/Format.h"
#include "messages/base/ServerError.h"
#include "messages/chat/Mailbox.h"
#include "messages/dungeons/ResourceDungeon.h"
#include "messages/store/PlatformPurchases.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/social/Mailbox.h"
#include "server/subjects/store/Market.h"
#include "tests/support/BadDisk.h"
#include "tests/support/Heard.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/steps/BuyOne.h"

namespace game {
namespace {

using namespace NetMsg;

// The disk is full from disk.emplace() until disk.reset(), so the game and the hero are made while
// saving still works. As the last member, disk is also the first to be destroyed: a test that ends
// with it still set frees the disk before the hero, the game and the folder go.
class FullDiskTest : public testing::Test {
protected:
    // Gives the key of the refusal, or an empty text if the purchase went through, so that one
    // call both makes a change to be saved and tells how it was answered.
    std::string buy() { return player.refused(buyOne("PetCookies")); }

    const TestEngine engine;
    const TempFolder folder;
    const LogCapture log;
    TestGame game{folder.path};
    TestHero player{game, "Hunter", "Crusader", 12};
    std::optional<FullDisk> disk;
};

TEST_F(FullDiskTest, NobodyIsToldThatAnythingIsDone) {
    const Heard<ServerError> errors(player.client);
    player.theirs().team.gold = 100'000;
    ASSERT_EQ(buy(), "");
    disk.emplace();
    EXPECT_EQ(buy(), "") << "nobody knows yet";
    ASSERT_EQ(errors.all.size(), 1u);
    EXPECT_EQ(errors.all[0].msg, "server.notsaved") << "but he hears at once";
    const int64_t gold = player.theirs().team.gold;
    EXPECT_EQ(buy(), "server.cannotsave");
    EXPECT_EQ(player.theirs().team.gold, gold);

    player.ask(Mail_GetStatus());
    player.travel("GoblinCamp");
    player.fight(5);
    // Two in all since the test began: the notice after the first purchase on the full disk, and a
    // single one from everything later. So asking for mail, travelling and fighting do not each
    // bring an error of their own.
    EXPECT_EQ(errors.all.size(), 2u) << errors.all.back().packet.get() << " is refused";

    disk.reset();
    ASSERT_TRUE(TestHero::play([&] { return game.server.accounts.canSave(); }, 2)) << "though nobody asks";
    // The copy is made after canSave() has turned true, for before that the files would lack the
    // purchase. Comparing the gold then shows that what was bought on the full disk has reached
    // the file after all.
    const TempFolder killed; // as it would find it at the next start
    std::filesystem::copy(folder.path, killed.path, std::filesystem::copy_options::recursive);
    EXPECT_EQ(Accounts(killed.path).character(Text("Hunter"))->team.gold, player.theirs().team.gold);
    EXPECT_EQ(buy(), "");
}

// Otherwise somebody would have the thing, and it would be offered again.
TEST_F(FullDiskTest, WhatIsGoneStaysGone) {
    Market& market = Market::of(game.server);
    const uint64_t first = market.offers->front()->row->Id;
    // Looks into a copy of the folder, because the running game holds its database and a second
    // one on the same file is refused. A new copy is made at each call, so the answer is that of
    // the moment.
    const auto isSaved = [&] {
        const TempFolder killed;
        std::filesystem::copy(folder.path, killed.path, std::filesystem::copy_options::recursive);
        return !Database(killed.path / "accounts.db")
                    .select<int32_t>("SELECT 1 FROM states WHERE subject = ?", format("market/{0}", first))
                    .empty();
    };
    game.server.accounts.save();
    // Without this the last check would also pass for an offer that had no row from the start.
    ASSERT_TRUE(isSaved());
    disk.emplace();
    market.remove(*market.find(first));
    game.server.accounts.save();
    // The removal has failed to reach the file here. It must be kept for the next save, which has
    // to delete the row though nothing about the offer changes again.
    ASSERT_FALSE(game.server.accounts.canSave());
    disk.reset();
    game.server.accounts.save();
    EXPECT_FALSE(isSaved());
}

TEST_F(FullDiskTest, NobodyPaysForWhatTheServerMayForget) {
    disk.emplace();
    BuyItemQuery request;
    request.storeId = "Crystals60";
    // This is the first request since the disk filled up, and it is refused at once. An ordinary
    // purchase, as in buy(), goes through one time before the server notices.
    EXPECT_EQ(player.refused(request), "server.cannotsave");
    disk.reset();
    ASSERT_TRUE(TestHero::play([&] { return game.server.accounts.canSave(); }, 2));
    EXPECT_EQ(player.ask(request).result, BuyItemResultType::Ok);
}

// He would be led there against his will, and that would cost his entry.
TEST_F(FullDiskTest, WhoGivesUpHisPlaceInLineIsLedNowhere) {
    const std::string home = player.there().fieldId;
    ResourceDungeon_StartBattle join;
    join.dungeonId = "CrystalCave";
    player.ask(join);
    disk.emplace();
    // Makes a change whose saving fails, so that the server already knows of the full disk when he
    // leaves the line. Leaving must be accepted even then.
    buy();
    EXPECT_EQ(player.refused(ResourceDungeon_Leave()), "");
    TestHero::wait(10);
    EXPECT_EQ(player.there().fieldId, home);
}

// What the game sends him would be lost, or come again each time.
TEST_F(FullDiskTest, WhoPlaysHasHisLettersWhileNothingCanBeRead) {
    // A reference to the list itself, taken while reading still works, so the count below needs no
    // second look-up.
    const auto& letters = mailboxes.of(player.there()).mails;
    const std::size_t before = letters.size();
    const BadDisk unreadable(game.server);
    Mailbox::send(game.server, Mailbox::write(player.team->Id(), MailType::Gift));
    EXPECT_EQ(letters.size(), before + 1);
}

} // namespace
} // namespace game
