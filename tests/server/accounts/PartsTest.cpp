/*
 * Checks that damage to joined parts stays within the part it hits, and that files written
 * together are replaced together even if the writer is killed. The first test flips bits in
 * memory; the second kills a forked writer at varying moments and compares the files.
 */
#include "server/accounts/Parts.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "core/tools/FileUtil.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

TEST(Parts, ADamagedOneDoesNotHarmTheOthers) {
    const Bytes whole = joinParts({{"first", {1, 2}}, {"second", {3, 4}}, {"third", {}}});
    for (std::size_t at = 0; at < whole.size(); ++at) {
        Bytes bytes = whole;
        bytes[at] ^= 0x40;
        bool isDamaged = false;
        const Parts parts = splitParts(bytes, isDamaged);
        EXPECT_TRUE(isDamaged) << at;
        EXPECT_LT(parts.size(), 3u) << at;
        // Whatever part survives must have its own length; none may swallow bytes of its
        // neighbour.
        for (const Part& part : parts) EXPECT_EQ(part.bytes.size(), part.name == "third" ? 0u : 2u) << at;
    }
    Bytes bytes = whole;
    // The middle byte lies in the second part, so the first and the third must remain.
    bytes[bytes.size() / 2] ^= 1;
    bool isDamaged = false;
    const Parts parts = splitParts(bytes, isDamaged);
    ASSERT_EQ(parts.size(), 2u);
    EXPECT_EQ(parts[0].bytes, (Bytes{1, 2}));
    EXPECT_EQ(parts[1].name, "third");
}

// What one has given and another one got must not be there twice, or not at all.
TEST(Parts, FilesChangeTogetherWhateverEndsTheProcess) {
    const TempFolder folder;
    // Both files exist beforehand, even if a writer is killed before its first write.
    writeTogether(folder.path, {{"giver", {}}, {"receiver", {}}});
    for (int round = 0; round < 20; ++round) {
        const pid_t writer = fork();
        if (writer == 0) {
            for (uint8_t number = 0;; ++number) {
                const Bytes bytes(20000, number);
                writeTogether(folder.path, {{"giver", bytes}, {"receiver", bytes}});
            }
        }
        usleep(3000 + 500 * round);
        kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);
        // Must come before reading: the kill may have left only one file replaced.
        finishWriting(folder.path);
        ASSERT_EQ(FileUtil::readBytes(folder.path / "giver"), FileUtil::readBytes(folder.path / "receiver"));
    }
}

} // namespace
} // namespace game
