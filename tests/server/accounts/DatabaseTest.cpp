#include "server/accounts/Database.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "core/generic/Exception.h"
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

TEST(Database, IsForOne) {
    const TempFolder folder;
    const Database first(folder.path / "things.db");
    EXPECT_THROW(Database(folder.path / "things.db"), InvalidOperationException);
}

} // namespace
} // namespace game
