/*
 * Opens servers on temporary folders and checks what opening refuses, what it puts right and what
 * it remembers from the server before. Each test first loads the tables, by SampleData or
 * TestEngine. Where a folder is opened several times, the server lives in a lambda or a loop body,
 * so that it has let go of the accounts before the next one comes. What happened is read from the
 * exception, the files in the folder or the captured log.
 */
#include "server/running/Opening.h"

#include <gmock/gmock.h>
#include <sys/resource.h>

#include "core/generic/Exception.h"
#include "core/random/MersenneTwister.h"
#include "core/tools/FileUtil.h"
#include "data/craft/CraftTable.h"
#include "data/framework/Data.h"
#include "messages/login/Auth.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Queue.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Database.h"
#include "server/accounts/Row.h"
#include "server/subjects/operators/ClosedContents.h"
#include "tests/support/FullDisk.h"
#include "tests/support/Heard.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/login/SignIn.h"

namespace game {
namespace {

TEST(Opening, TwoServersDoNotShareAFolder) {
    const SampleData data;
    const TempFolder folder;
    // Both servers can be made on one folder; only opening claims it, and the first is still alive
    // when the second tries.
    GameServer first(0, folder.path), second(0, folder.path);
    openAtOnce(first);
    EXPECT_THAT([&] { openAtOnce(second); },
                testing::ThrowsMessage<Exception>(testing::HasSubstr("Another server has the accounts in")));
}

TEST(Opening, SaysWhichFolderTakesNothingAndWhy) {
    const SampleData data;
    const TempFolder folder;
    GameServer server(0, folder.path);
    // Made after the server, so that it is the opening that fails. The text expected below is the
    // system's own for EFBIG.
    const FullDisk disk;
    EXPECT_THAT([&] { openAtOnce(server); },
                testing::ThrowsMessage<Exception>(testing::AllOf(testing::HasSubstr(folder.path.string()),
                                                                 testing::HasSubstr("File too large"))));
}

// The system gives most programs 1,024 files, and each client is one.
TEST(Opening, HasRoomForAllWhoPlayAndWait) {
    const SampleData data;
    GameServer server;
    rlimit before{}, now{};
    getrlimit(RLIMIT_NOFILE, &before);
    // Only the soft limit is lowered. The hard one stays, as a process without privileges can
    // raise its soft limit no further than that.
    const rlimit usual{1024, before.rlim_max};
    setrlimit(RLIMIT_NOFILE, &usual);
    openAtOnce(server);
    getrlimit(RLIMIT_NOFILE, &now);
    // Put back before anything is checked, since the limit holds for the whole process and so for
    // the tests that follow.
    setrlimit(RLIMIT_NOFILE, &before);
    // There must be more than two files for each place in the queue's room: if that were 1000, the
    // usual 1,024 would not do.
    EXPECT_GT(now.rlim_cur, 2u * static_cast<rlim_t>(server.queue.room));
}

TEST(Opening, LeavesTheAccountsOfAnotherVersionAlone) {
    const SampleData data;
    const TempFolder folder;
    const auto start = [&] {
        GameServer server(0, folder.path);
        openAtOnce(server);
    };
    start();
    {
        Database accounts(folder.path / "accounts.db");
        accounts.run("UPDATE version SET records = ?", "old");
        accounts.commit();
    }
    EXPECT_THAT(start, testing::ThrowsMessage<Exception>(testing::HasSubstr("is of version old")));
    // Whoever plays alone comes by shared() and not by openAtOnce(). He gets a key as the whole
    // message, which is compared exactly.
    const auto playAlone = [&] { GameServer(0, folder.path).accounts.shared(); };
    EXPECT_THAT(playAlone, testing::ThrowsMessage<Exception>("signin.otheraccounts"));
    // Accounts of another version are not damaged, so they must not be set aside as if they were.
    EXPECT_FALSE(std::filesystem::exists(folder.path / "accounts.db.damaged1"));
}

// A newer program may know one more field of letters. All would lose theirs, also when it is taken back.
TEST(Opening, LeavesAccountsAloneWhoseLettersItCannotRead) {
    const TestEngine engine;
    const TempFolder folder;
    // Each plays in a game of his own that ends with the loop body. The first letter serves as a
    // number: 65 for Ann, 66 for Bob.
    for (const char* const name : {"Ann", "Bob"}) { // each has the letter to newcomers
        TestGame game(folder.path);
        const TestPlayer player(game, name, "Crusader", 1, name[0]);
        openAtOnce(game.server);
    }
    const SampleData data;
    const auto lengthen = [&](const char* which) {
        Database accounts(folder.path / "accounts.db");
        for (auto [character, row] : accounts.select<uint64_t, Bytes>(which)) {
            // Cuts off the 16 bytes of the digest and adds one byte, so a stored row of 100 bytes
            // goes into Row::of with 85. The content is then one byte longer than the reader
            // expects.
            row.resize(row.size() - 16 + 1); // without its digest
            accounts.run("UPDATE states SET row = ? WHERE character = ? AND subject = 'mails'", Row::of(row),
                         character);
        }
        accounts.commit();
    };
    const auto start = [&] {
        GameServer server(0, folder.path);
        openAtOnce(server);
    };
    lengthen("SELECT character, row FROM states WHERE subject = 'mails' LIMIT 1");
    EXPECT_NO_THROW(start()) << "a single one is set aside when its player comes";
    // In SQLite a negative LIMIT means none, so this takes all rows but the first.
    lengthen("SELECT character, row FROM states WHERE subject = 'mails' LIMIT -1 OFFSET 1");
    EXPECT_THAT(start,
                testing::ThrowsMessage<Exception>(testing::HasSubstr("form than this server reads: mails")));
    const auto playAlone = [&] { GameServer(0, folder.path).accounts.shared(); };
    EXPECT_NO_THROW(playAlone()) << "he had rather go on without them than begin anew";
}

// By a clock that is ahead letters run out in the first frame, and a copy that is made while the server runs
// may lack them.
TEST(Opening, AfterARestCopiesTheAccountsBeforeAnythingHappens) {
    const SampleData data;
    const TempFolder folder;
    // Starts a server on that day and tells whether it left a copy named after it. The calls build
    // on each other, as the folder keeps the earlier copies.
    const auto hasCopyOf = [&](int32_t day) {
        const TestClock clock(TestClock::utc(2026, 1, day));
        GameServer server(0, folder.path);
        openAtOnce(server);
        // With an error code exists() gives false where it would otherwise throw, which the last
        // case needs.
        std::error_code none;
        return std::filesystem::exists(folder.path / format("backups/2026-01-{0}.db", day), none);
    };
    EXPECT_TRUE(hasCopyOf(10));
    // One day after the copy of day 10 is too soon, two days are enough.
    EXPECT_FALSE(hasCopyOf(11)) << "no player waits for it each day";
    EXPECT_TRUE(hasCopyOf(12));
    // Day 13 follows the copy of day 12 just as 11 followed that of 10, so it is this file alone
    // that brings about another copy.
    folder.write("clock", toText(TestClock::utc(2026, 1, 12).ticks));
    EXPECT_TRUE(hasCopyOf(13)) << "somebody may have set the clock a day ahead";
    std::filesystem::remove_all(folder.path / "backups");
    // The link points to itself, so every path through it fails, for the server as for hasCopyOf.
    std::filesystem::create_symlink("backups", folder.path / "backups");
    EXPECT_FALSE(hasCopyOf(20)) << "the server starts although nobody can look there";
}

// Whoever has worked out all draws that come would open a box when it brings something.
TEST(Opening, NobodyForetellsForLongWhatIsDrawn) {
    const TestEngine engine;
    TestGame game;
    openAtOnce(game.server);
    // A copy of the whole state: it would give the same draws as the real one for as long as
    // nobody seeds that anew.
    MersenneTwister known = MersenneTwister::instance;
    TestEngine::frames(2 * Chore::onceInSecond);
    const uint32_t next = MersenneTwister::instance.genrand_int32();
    // The server may have drawn some numbers in those frames, so the next one is looked for among
    // the following thousand. Without a new seed it would turn up there and the loop would stop
    // early.
    constexpr int most = 1000;
    int draws = 0;
    while (draws < most && known.genrand_int32() != next) ++draws;
    EXPECT_EQ(draws, most);
}

// Else the fault for which it was closed would be open again, by night perhaps.
TEST(Opening, WhatGameMastersHaveClosedStaysClosed) {
    const SampleData data;
    const TempFolder folder;
    const LogCapture log(Logger::levelWarning);
    const std::string potion = toText(itemNumber("SmallHealingPotion"));
    // It refers to the loaded table, which outlives both servers, so a lock set by the first would
    // still be there for the second.
    const auto& recipe = *Data::LoadedTable<CraftTable>().Get(itemType("SmallHealingPotion"));
    for (const bool isFirst : {true, false}) {
        GameServer server(0, folder.path);
        openAtOnce(server);
        // The first server finds the recipe open and closes it. The lock was then taken off by
        // hand, so the second can only have it from the folder.
        EXPECT_EQ(recipe.IsContentLocked(), !isFirst);
        for (const auto& [type, what] :
             {std::pair(ContentLockType::Exchange, std::string("0")), {ContentLockType::CraftData, potion}})
            ClosedContents::set(server, type, what, ClosedContents::LockType::Lock);
        recipe.SetContentLock({}); // as the next process has it
    }
    EXPECT_THAT(log.lines(),
                testing::Contains(testing::EndsWith("have to open it: CraftData " + potion + ", Exchange")));
}

// Whoever has a hundred pelts would have a hundred swords.
TEST(Opening, SaysWhichNumberStandsForAnotherThing) {
    const SampleData data;
    const TempFolder folder;
    const LogCapture log(Logger::levelWarning);
    // Opens the same folder with some more item types. The log is never emptied, so the result
    // counts the warnings of all starts so far.
    const auto start = [&](const std::string& more) {
        loadItemTypes(FileUtil::readText(sampleDataDir() / "ItemTypes.csv") + more);
        GameServer server(0, folder.path);
        openAtOnce(server);
        return std::ranges::count_if(log.lines(),
                                     [](auto& line) { return line.find("ItemTypes.csv") != line.npos; });
    };
    EXPECT_EQ(start("OldPelt,4990\n"), 0);
    // A number that is missing from the table gives no warning, and it is not forgotten either:
    // the next start still knows it as OldPelt.
    EXPECT_EQ(start(""), 0);
    EXPECT_EQ(start("DragonSword,4990\n"), 1);
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("4990 was OldPelt and is DragonSword")));
    // Still 1 in all, so this start has added none: the new name has been taken over.
    EXPECT_EQ(start("DragonSword,4990\n"), 1) << "it is told once";
}

TEST(Opening, NobodyPlaysWithTheTablesOfYesterday) {
    TestEngine engine;
    TestGame game;
    openAtOnce(game.server);
    GameClient& client = connectTo(game);
    const Heard<NetMsg::Auth::Result> reply(client);
    NetMsg::Auth auth = authOf(9001);
    for (const std::string& hash : {std::string("old"), Data::calcHash()}) {
        auth.datahash = hash;
        NetMsgExtension::Request(auth, client);
        // Each answer is awaited before the next attempt, so that the first belongs to the old
        // hash and the second to the right one. The same client may try again after a refusal.
        const std::size_t before = reply.all.size();
        ASSERT_TRUE(TestPlayer::soon([&] { return reply.all.size() > before; }));
    }
    EXPECT_EQ(reply.all[0].result, "signin.otherdata");
    EXPECT_EQ(reply.all[1].result, "");
}

} // namespace
} // namespace game
