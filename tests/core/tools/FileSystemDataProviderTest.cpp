/*
 * Checks how files of named bundles are found, listed and read. A bundle name leads to a folder, a
 * lower-case path is looked up inside it, and the folder named by overrideDir is tried first.
 * Bundle folders, overrideDir and areEdited are static, so tests set their own folder and put the
 * switches back.
 */
#include "core/tools/FileSystemDataProvider.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

TEST(FileSystemDataProvider, AnAbsoluteFolderTakesThePlaceOfTheDefaultOne) {
    // A relative folder is not taken over: the bundle keeps its default one, named after the part
    // behind "cab_".
    FileSystemDataProvider::addAssetBundleFolder("cab_moved", "relative/folder");
    EXPECT_EQ(FileSystemDataProvider::getFolder("cab_moved"), "CustomAssetBundles/moved");
    FileSystemDataProvider::addAssetBundleFolder("cab_moved", "/data/folder");
    EXPECT_EQ(FileSystemDataProvider::getFolder("cab_moved"), "/data/folder");
}

TEST(FileSystemDataProvider, ReadsTheOverrideFirstAndFindsLowerCaseNames) {
    const TempFolder folder;
    // The first three bytes are the UTF-8 byte order mark, which must not reach the caller as part
    // of the text.
    folder.write("credits.csv", "\xEF\xBB\xBFgeneral");
    folder.write("sub/names.csv", "names");
    folder.write("europe/credits.csv", "edition");
    FileSystemDataProvider::addAssetBundleFolder("cab_texts", folder.path.string());
    const auto load = [](std::string_view path) {
        return FileSystemDataProvider::loadCSV("cab_texts", path);
    };

    EXPECT_EQ(load("Credits.csv"), "general");
    EXPECT_EQ(load("sub\\names.csv"), "names");
    // An absolute path that already contains the bundle's folder works as well.
    EXPECT_EQ(load((folder.path / "credits.csv").string()), "general");
    FileSystemDataProvider::overrideDir = "europe";
    EXPECT_EQ(load("Credits.csv"), "edition");
    // The override has no such file, so the lookup falls back to the bundle's own folder.
    EXPECT_EQ(load("sub/names.csv"), "names");
    FileSystemDataProvider::overrideDir.clear();

    const LogCapture log;
    EXPECT_EQ(load("None.csv"), "");
    // The message names the path as it was looked up, in lower case.
    EXPECT_THAT(log.lines(),
                testing::ElementsAre("file is not exist: " + (folder.path / "none.csv").string()));
    // A missing file gives an empty text, but a name without an extension is an error.
    EXPECT_THROW(load("credits"), Exception);
}

TEST(FileSystemDataProvider, ListsFilesByNameAndThoseOfTheOverrideInTheirPlace) {
    const TempFolder folder;
    for (const char* name : {"b.csv", "a.CSV", "c.txt", "b.csv.meta", "sub/d.csv", "europe/a.CSV",
                             ".~lock.b.csv#", "~$b.csv", "b.csv~"}) { // while somebody edits b.csv
        folder.write(name, "");
    }
    FileSystemDataProvider::addAssetBundleFolder("cab_texts", folder.path.string());
    const auto list = [&](std::string_view subfolder, std::string_view extension) {
        std::vector<std::string> names;
        for (const auto& path : FileSystemDataProvider::listFiles("cab_texts", subfolder, extension)) {
            // Cuts off the temporary folder and the separator after it, which leaves names that
            // can be compared.
            names.push_back(path.substr(folder.path.string().size() + 1));
        }
        return names;
    };

    const LogCapture log;
    // The extension is compared without regard to case and must end the name, so "b.csv.meta" is
    // out. Files in subfolders are not listed. With areEdited set, "~$b.csv" is left out as well.
    EXPECT_THAT(list("", ".csv"), testing::ElementsAre("a.CSV", "b.csv", "~$b.csv"));
    FileSystemDataProvider::areEdited = true;
    EXPECT_THAT(list("", ".csv"), testing::ElementsAre("a.CSV", "b.csv"));
    // An empty extension accepts other kinds of files too, yet the .meta file and the editor's
    // leftovers stay out.
    EXPECT_THAT(list("", ""), testing::ElementsAre("a.CSV", "b.csv", "c.txt"));
    EXPECT_THAT(list("sub", ""), testing::ElementsAre("sub/d.csv"));
    EXPECT_THAT(list("none", ""), testing::IsEmpty());
    EXPECT_EQ(log.lines().back(), "listFiles " + (folder.path / "none").string() + " 0");
    FileSystemDataProvider::overrideDir = "europe";
    // The override's a.CSV replaces the one of the bundle, and it is sorted by its own path, so it
    // comes after b.csv.
    EXPECT_THAT(list("", ".csv"), testing::ElementsAre("b.csv", "europe/a.CSV"));
    // Left set, these would change the lookups of later tests in the same process.
    FileSystemDataProvider::overrideDir.clear();
    FileSystemDataProvider::areEdited = false;
}

TEST(FileSystemDataProvider, ReadsBytesAndLogsAMissingFileOnlyWhenAsked) {
    const TempFolder folder;
    // The length is given because the text begins with a zero byte, at which a plain C string
    // would end.
    folder.write("pack.bin", std::string_view("\0\xFF", 2));
    FileSystemDataProvider::addAssetBundleFolder("cab_packs", folder.path.string());
    const LogCapture log;
    const auto load = [](std::string_view path, bool logError) {
        return FileSystemDataProvider::loadBinary("cab_packs", path, logError);
    };
    EXPECT_THAT(load("Pack.bin", true), testing::ElementsAre(0, 0xFF));
    EXPECT_THAT(load("none.bin", false), testing::IsEmpty());
    EXPECT_THAT(log.lines(), testing::IsEmpty());
    load("none.bin", true);
    EXPECT_THAT(log.lines(), testing::ElementsAre("file not found " + (folder.path / "none.bin").string()));
}

} // namespace
} // namespace game
