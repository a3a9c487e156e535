/*
 * Tests how the name of a bundle becomes a folder and how loadCSV finds a text in it. The folders
 * and overrideDir are shared state, so each test uses a bundle name of its own and the override is
 * emptied again.
 */
#include "data/framework/FileSystemDataProvider.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

TEST(FileSystemDataProvider, AnAbsoluteFolderTakesThePlaceOfTheDefaultOne) {
    // A relative folder is not taken: the default remains, which is the name without its cab_
    // below CustomAssetBundles.
    FileSystemDataProvider::addAssetBundleFolder("cab_moved", "relative/folder");
    EXPECT_EQ(FileSystemDataProvider::getFolder("cab_moved"), "CustomAssetBundles/moved");
    FileSystemDataProvider::addAssetBundleFolder("cab_moved", "/data/folder");
    EXPECT_EQ(FileSystemDataProvider::getFolder("cab_moved"), "/data/folder");
}

TEST(FileSystemDataProvider, ReadsTheOverrideFirstAndFindsLowerCaseNames) {
    const TempFolder folder;
    // Begins with the UTF-8 byte order mark, which must not reach the caller.
    folder.write("credits.csv", "\xEF\xBB\xBFgeneral");
    folder.write("sub/names.csv", "names");
    folder.write("europe/credits.csv", "edition");
    FileSystemDataProvider::addAssetBundleFolder("cab_texts", folder.path.string());
    const auto load = [](std::string_view path) {
        return FileSystemDataProvider::loadCSV("cab_texts", path);
    };

    EXPECT_EQ(load("Credits.csv"), "general");
    EXPECT_EQ(load("sub\\names.csv"), "names");
    EXPECT_EQ(load((folder.path / "credits.csv").string()), "general");
    FileSystemDataProvider::overrideDir = "europe";
    EXPECT_EQ(load("Credits.csv"), "edition");
    // The override has no such file, so the bundle's own folder is used.
    EXPECT_EQ(load("sub/names.csv"), "names");
    FileSystemDataProvider::overrideDir.clear();

    const LogCapture log;
    EXPECT_EQ(load("None.csv"), "");
    EXPECT_THAT(log.lines(),
                testing::ElementsAre("file is not exist: " + (folder.path / "none.csv").string()));
    // A path without an extension throws, while a missing file only gives an empty text and a line
    // in the log.
    EXPECT_THROW(load("credits"), Exception);
}

} // namespace
} // namespace game
