/*
 * Checks the word filter from loading to masking. A list comes from the edition's file, the server
 * or an extension, and is split into lines; words after the //Name line count for names only.
 * Checks skip case and certain signs between letters, and masking covers the whole stretch that
 * was matched.
 */
#include "core/text/BadWordMain.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "core/json/JsonSerialize.h"
#include "core/tools/FileSystemDataProvider.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(BadWordMain, MasksWordsWhateverStandsBetweenTheirLetters) {
    BadWordMain filter;
    filter.updateBadWords("bad\r\nab\nabcd\n two words \nпЛохо\nx\na.c\n\n//Name\nking");
    // The mask runs from the first letter to the last, so b.a.d gives five stars for three
    // letters. Points, blanks and digits may stand between letters, but a percent sign or a tab
    // ends the match. In "abcd abd" the second word matches only ab and keeps its d.
    const struct {
        const char* text;
        const char* masked; // null when there is no bad word
    } cases[] = {
        {"b.a.d", "*****"},       {"B A D!", "*****!"},
        {"xb1adx", "x****x"},     {"bbad", "b***"},
        {"b%ad", nullptr},        {"b\tad", nullptr},
        {"ba", nullptr},          {"abx", "**x"},
        {"abcx", "**cx"}, // the longer word breaks off
        {"abcd abd", "**** **d"}, {"twowords", "********"},
        {"ПЛОХО", "*****"},       {"\U0001F600 bad", "\U0001F600 ***"},
        {"x", nullptr},   // words of one character
        {"a.c", nullptr}, // nor those with a sign that does not count
        {"king", nullptr},        {"", nullptr},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(filter.checkBadWordNew(c.text), c.masked != nullptr) << c.text;
        EXPECT_EQ(filter.checkAndConverter(c.text), c.masked ? c.masked : c.text);
    }
}

TEST(BadWordMain, TheServersWordOfItsListIsJson) {
    const auto info = JsonSerialize::deserializeFromJson<BadWordMain::BadWordsInfo>(
        R"({"version": "7", "extendurl": "https://words.example/7"})");
    EXPECT_EQ(info->version, "7");
    EXPECT_EQ(info->extendurl, "https://words.example/7");
}

TEST(BadWordMain, NamesTheWordFoundAndForbidsMoreInNames) {
    BadWordMain filter;
    filter.updateBadWords("bad\n//Name\nking");
    Text filtered;
    EXPECT_TRUE(filter.checkBadWordNewWithName("King B.A.D", filtered));
    // The general list comes before the names' list: "King" stands earlier in the text, yet "bad"
    // is reported, spelled as in the list.
    EXPECT_EQ(filtered, "bad");
    EXPECT_TRUE(filter.checkBadWordNewWithName("The K1ing", filtered));
    EXPECT_EQ(filtered, "king");
    EXPECT_FALSE(filter.checkBadWordNew("king", filtered));
    // A miss must reset the output, which still held "king" from the call before.
    EXPECT_TRUE(filtered.absent());
}

TEST(BadWordMain, TakesEachVersionOfTheServersListOnce) {
    BadWordMain filter;
    filter.updateFromServer("bad", "");
    // Neither a list without a version nor a version without a list sets curVersion.
    filter.updateFromServer("", "5");
    EXPECT_EQ(filter.curVersion, "");
    // The literal is split because the hex escape would otherwise take in the d. One broken line
    // rejects the whole list, so "good" is not taken either, and version 5 can still be loaded
    // below.
    EXPECT_THROW(filter.updateFromServer("good\nb\xFF"
                                         "d",
                                         "5"),
                 FormatException);
    EXPECT_FALSE(filter.checkBadWordNew("good"));

    filter.updateFromServer("bad", "5");
    filter.updateFromServer("worse", "5");
    EXPECT_EQ(filter.curVersion, "5");
    EXPECT_TRUE(filter.checkBadWordNew("bad"));
    EXPECT_FALSE(filter.checkBadWordNew("worse"));
}

TEST(BadWordMain, LoadsTheEditionsListThenTheExtension) {
    const TempFolder folder;
    folder.write("badworddata.txt", "general");
    folder.write("badworddata_europe.txt", "edition");
    FileSystemDataProvider::addAssetBundleFolder("cab_etclist", folder.path.string());
    const LogCapture log;

    BadWordMain general;
    // 0xC3 begins a character that never ends. Here the error is logged, not thrown, and the
    // edition's own list stays in force.
    general.loadDataFile("7", [] { return "fine\n\xC3"; });
    EXPECT_TRUE(general.checkBadWordNew("general"));
    EXPECT_THAT(log.lines(), ElementsAre("BadWordsExtend.txt: line 2 of the word list is not UTF-8"));
    EXPECT_EQ(general.curVersion, ""); // so the list is fetched again

    // With this folder name the file ending in _europe replaces the general one, and the extension
    // is then added to it. The setting is global, so it is cleared again for later tests.
    FileSystemDataProvider::overrideDir = "europe";
    BadWordMain edition;
    edition.loadDataFile("7", [] { return "extended"; });
    FileSystemDataProvider::overrideDir.clear();
    EXPECT_FALSE(edition.checkBadWordNew("general"));
    EXPECT_TRUE(edition.checkBadWordNew("edition"));
    EXPECT_TRUE(edition.checkBadWordNew("extended"));
    EXPECT_EQ(edition.curVersion, "7");
}

TEST(BadWordMain, SpecialCharactersAreThoseThatHtmlEscapes) {
    EXPECT_FALSE(BadWordMain::checkSpcharWord("Hero 7 가"));
    EXPECT_TRUE(BadWordMain::checkSpcharWord("He<ro"));
    EXPECT_TRUE(BadWordMain::checkSpcharWord("A&B"));
}

} // namespace
} // namespace game
