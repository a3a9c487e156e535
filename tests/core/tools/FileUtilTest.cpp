/*
 * Checks copying, clearing and writing on real files in temporary folders, and the check that
 * keeps a name inside a folder. The cases centre on what could damage other data: a target inside
 * its source, symbolic links, names with "..", a leftover temporary file and several writers at
 * once.
 */
#include "core/tools/FileUtil.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "core/generic/Exception.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

namespace fs = std::filesystem;

TEST(FileUtil, CopiesAWholeFolderEvenIntoItself) {
    const TempFolder folder;
    folder.write("a.txt", "new");
    folder.write("sub/b.txt", "b");
    folder.write("copy/a.txt", "old");
    fs::create_directories(folder.path / "sub/empty");
    const std::string source = folder.path.string();
    // The target lies inside the source, so the copy must not take up its own output and descend
    // without end. The backslash counts as a separator here.
    FileUtil::CopyDirectory(source, source + "\\copy");
    EXPECT_EQ(folder.read("copy/a.txt"), "new");
    EXPECT_EQ(folder.read("copy/sub/b.txt"), "b");
    EXPECT_TRUE(fs::is_directory(folder.path / "copy/sub/empty"));

    fs::create_directory_symlink(folder.path / "sub", folder.path / "copy/link");
    FileUtil::CopyDirectory(source + "/copy", source + "/second");
    // The link arrives as a real folder with its own files, so the copy does not depend on the
    // link's target.
    EXPECT_FALSE(fs::is_symlink(folder.path / "second/link"));
    EXPECT_EQ(folder.read("second/link/b.txt"), "b");

    // A missing source is no error: the target is still created, with its parents, and stays
    // empty.
    FileUtil::CopyDirectory(source + "/none", source + "/x/y");
    EXPECT_TRUE(fs::is_empty(folder.path / "x/y"));
}

TEST(FileUtil, NamesNothingOutsideOfAFolder) {
    // The check looks at where the whole name leads. "a/../b.txt" stays inside and is returned
    // unshortened, and "..a" is an ordinary name.
    for (const char* name : {"", "a.txt", "a/b.txt", "..a", "a/../b.txt"}) {
        EXPECT_EQ(FileUtil::within("/own", name), fs::path("/own") / name);
    }
    // An absolute name matters too, since joining it to a path with operator/ would drop the
    // folder in front.
    for (const char* name : {"..", "../a.txt", "a/../../b.txt", "/etc/passwd"}) {
        EXPECT_THROW(FileUtil::within("/own", name), ArgumentException) << name;
    }
}

TEST(FileUtil, KeepsAPrivateTextPrivate) {
    const TempFolder folder;
    folder.write("secret", "old, and open to all");
    // The text goes through a file of this name first. One left from an earlier run must neither
    // block the write nor pass on its contents or permissions.
    folder.write("secret.new", "left from a crash");
    FileUtil::writePrivateText(folder.path / "secret", "new");
    EXPECT_EQ(folder.read("secret"), "new");
    EXPECT_EQ(fs::status(folder.path / "secret").permissions(),
              fs::perms::owner_read | fs::perms::owner_write);
    EXPECT_FALSE(fs::exists(folder.path / "secret.new"));
    EXPECT_ANY_THROW(FileUtil::writePrivateText(folder.path / "none/secret", "new"));
}

// Two programs may start at once.
TEST(ParallelFileUtil, WritesOneTextAfterTheOther) {
    const TempFolder folder;
    const fs::path file = folder.path / "table";
    std::atomic<int> failed = 0;
    {
        // The threads join at the end of this block, so failed has its final value when it is
        // checked.
        std::vector<std::jthread> writers;
        for (const char letter : {'a', 'b', 'c'}) {
            // The text is the thread's own copy, made while letter still exists; file and failed
            // are shared by reference.
            writers.emplace_back([&, text = std::string(30'000, letter)] {
                for (int i = 0; i < 100; ++i) {
                    try {
                        FileUtil::writeText(file, text);
                        const std::string now = FileUtil::readText(file);
                        // Each writer uses a single letter, so a file of mixed letters or of
                        // another length was read in the middle of a write. For an empty file
                        // at(0) throws, which is counted below.
                        if (now != std::string(text.size(), now.at(0))) ++failed;
                    } catch (const std::exception&) {
                        ++failed;
                    }
                }
            });
        }
    }
    EXPECT_EQ(failed, 0);
}

TEST(FileUtil, ClearsAFolderWithoutFollowingLinks) {
    const TempFolder folder;
    folder.write("kept/a.txt", "a");
    folder.write("cleared/sub/b.txt", "b");
    // The link itself has to go while the folder behind it keeps its files.
    fs::create_directory_symlink(folder.path / "kept", folder.path / "cleared/link");
    const std::string cleared = (folder.path / "cleared").string();
    // With false the emptied folder stays; with true it is removed too.
    FileUtil::ClearDirectory(cleared, false);
    EXPECT_TRUE(fs::is_empty(cleared));
    EXPECT_EQ(folder.read("kept/a.txt"), "a");

    FileUtil::ClearDirectory(cleared, true);
    EXPECT_FALSE(fs::exists(cleared));
    // A folder that is already gone and an empty path are both accepted without an exception.
    FileUtil::ClearDirectory(cleared, true);
    FileUtil::ClearDirectory("", true);
}

} // namespace
} // namespace game
