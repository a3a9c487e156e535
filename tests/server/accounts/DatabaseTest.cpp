#include "server/accounts/Database.h"

#include <gtest/gtest.h>
#include <sqlite3.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <csignal>
#include <future>
#include <iostream>

#include "core/generic/Exception.h"
#include "tests/support/FullDisk.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

// What one has given and another one got must not be there twice, or not at all.
TEST(Database, RowsChangeTogetherWhateverEndsTheProcess) {
    const TempFolder folder;
    const auto file = folder.path / "things.db";
    {
        Database database(file);
        database.run("CREATE TABLE things(owner TEXT, row BLOB)");
        for (const char* const owner : {"giver", "receiver"})
            database.run("INSERT INTO things VALUES(?, ?)", owner, Bytes{0});
        database.commit();
    }
    for (int round = 0; round < 20; ++round) {
        int written[2];
        ASSERT_EQ(pipe(written), 0);
        const pid_t writer = fork();
        if (writer == 0) {
            Database database(file);
            for (uint8_t number = 1;; ++number) {
                for (const char* const owner : {"giver", "receiver"})
                    database.run("UPDATE things SET row = ? WHERE owner = ?", Bytes(20000, number), owner);
                database.commit();
                if (number == 1 && write(written[1], "", 1) != 1) _exit(1);
            }
        }
        char first = 0;
        EXPECT_EQ(read(written[0], &first, 1), 1);
        usleep(1000 * round);
        kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);
        for (const int end : written) close(end);
        const auto rows = Database(file).select<Bytes>("SELECT row FROM things");
        ASSERT_EQ(rows.size(), 2u);
        ASSERT_EQ(rows[0], rows[1]);
        EXPECT_EQ(std::get<0>(rows[0]).size(), 20000u);
    }
}

// One account gives to the other all the time, and nobody waits for the copy.
TEST(Database, ParallelCopyIsWholeWhileAllGoesOn) {
    const TempFolder folder;
    const auto copy = folder.path / "copy.db";
    Database database(folder.path / "things.db");
    database.run("CREATE TABLE things(id INTEGER PRIMARY KEY, gold INTEGER, row BLOB)");
    constexpr int64_t last = 2000;
    for (int64_t id = 0; id <= last; ++id)
        database.run("INSERT INTO things VALUES(?, 1000, ?)", id, Bytes(5000, 1));
    database.commit();
    const auto isOver = [](const auto& made) {
        return made.wait_for(std::chrono::milliseconds(1)) == std::future_status::ready;
    };
    int32_t given = 0;
    for (auto made = database.copyTo(copy);; ++given) {
        database.run("UPDATE things SET gold = gold - 1 WHERE id = 0");
        database.run("UPDATE things SET gold = gold + 1 WHERE id = ?", last);
        database.commit();
        if (!isOver(made)) continue;
        made.get();
        break;
    }
    EXPECT_GT(given, 5);
    const auto sums = Database(copy).select<int64_t, int64_t>("SELECT count(*), sum(gold) FROM things");
    EXPECT_EQ(sums, std::vector{std::tuple((last + 1), (last + 1) * 1000)});

    auto unfinished = std::make_unique<Database>(folder.path / "others.db");
    unfinished->run("CREATE TABLE things(id INTEGER)"); // nothing is copied before it is committed
    auto made = unfinished->copyTo(folder.path / "part.db");
    EXPECT_FALSE(isOver(made));
    unfinished.reset();
    EXPECT_THROW(made.get(), InvalidOperationException);
}

// A page of the second half, on a bad sector.
ssize_t readBadly(int file, void* to, size_t size, off_t from) {
    constexpr off_t bad = 400'000;
    if (from <= bad && bad < from + static_cast<off_t>(size)) return errno = EIO, -1;
    return pread(file, to, size, from);
}

// Nobody may read that part for weeks, and there would be no copy of any of these days.
TEST(Database, ACopyFindsWhatTheDiskCannotRead) {
    const TempFolder folder;
    {
        Database made(folder.path / "things.db");
        made.run("CREATE TABLE things(row BLOB)");
        for (int i = 0; i < 200; ++i) made.run("INSERT INTO things VALUES(?)", Bytes(4000, 1));
        made.commit();
    }
    Database database(folder.path / "things.db");
    sqlite3_vfs* const files = sqlite3_vfs_find(nullptr);
    for (const char* const call : {"pread", "pread64"})
        files->xSetSystemCall(files, call, reinterpret_cast<sqlite3_syscall_ptr>(readBadly));
    EXPECT_THROW(database.copyTo(folder.path / "copy.db").get(), FormatException);
    EXPECT_FALSE(database.isWhole());
    files->xSetSystemCall(files, nullptr, nullptr);
}

// Operators may have put the copies on a disk of their own.
TEST(Database, SaysWhyThereIsNoCopy) {
    const TempFolder folder;
    Database database(folder.path / "things.db");
    database.run("CREATE TABLE things(id INTEGER)");
    database.commit();
    const FullDisk full;
    try {
        database.copyTo(folder.path / "copy.db").get();
        FAIL();
    } catch (const Exception& e) {
        EXPECT_NE(std::string(e.what()).find("disk"), std::string::npos) << e.what();
    }
}

// Several players have a machine together, and one could sign in as another by what is there.
TEST(Database, IsReadByNobodyElse) {
    namespace fs = std::filesystem;
    const TempFolder folder;
    folder.write("things.db", ""); // as earlier servers have left it, open to all
    Database database(folder.path / "things.db");
    database.run("CREATE TABLE things(id INTEGER PRIMARY KEY)");
    database.commit();
    database.copyTo(folder.path / "copy.db").get();
    for (const auto& each : fs::directory_iterator(folder.path)) {
        const fs::perms others = fs::perms::group_all | fs::perms::others_all;
        EXPECT_EQ(each.status().permissions() & others, fs::perms::none) << each.path();
    }
}

// Whoever has put a copy there as another user looks for a fault in the copy otherwise.
TEST(Database, SaysWhyItCannotBeOpened) {
    const TempFolder folder; // which is no file
    try {
        const Database none(folder.path);
        FAIL();
    } catch (const Exception& e) {
        EXPECT_NE(std::string(e.what()).find("Is a directory"), std::string::npos) << e.what();
    }
}

// Whoever has made the folder for another user would look for a file that is lost.
TEST(Database, SaysThatItsFolderTakesNothing) {
    const TempFolder folder;
    permissions(folder.path, std::filesystem::perms(0555));
    const auto openAsAnybody = [&] {
        if (getuid() == 0 && setuid(65534) != 0) return;
        try {
            const Database none(folder.path / "things.db");
        } catch (const Exception& e) {
            std::cerr << e.what();
        }
    };
    EXPECT_EXIT(openAsAnybody(); std::_Exit(0), testing::ExitedWithCode(0), "Permission denied");
    permissions(folder.path, std::filesystem::perms::owner_all);
}

TEST(Database, IsForOne) {
    const TempFolder folder;
    const Database first(folder.path / "things.db");
    EXPECT_THROW(Database(folder.path / "things.db"), InvalidOperationException);
}

} // namespace
} // namespace game
