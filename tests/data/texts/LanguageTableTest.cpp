/*
 * Checks how one language's part is cut out of a text that holds several, each behind a tag such
 * as <en>. The parser itself works on a given tag. ParseLocalizedString looks the tag up in the
 * loaded language table first, so its answer depends on whether that table is there.
 */
#include "data/texts/LanguageTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(LanguageTable, TheLanguagesPartOfAComposedText) {
    constexpr std::string_view composed = "&lt;en&gt;Hi &amp; bye<ko>Yo";
    // The tag is matched without regard to case, and its part ends at the next tag. When the tag
    // isn't found, the whole text comes back with its entities decoded.
    const std::tuple<std::string_view, std::string_view, std::string_view> cases[] = {
        {composed, "<EN>", "Hi & bye"},
        {composed, "<ko>", "Yo"},
        {composed, "<fr>", "<en>Hi & bye<ko>Yo"},
        {"plain", "", "plain"},
        {"", "<en>", ""}};
    for (const auto& [text, tag, part] : cases) {
        EXPECT_EQ(LanguageTable::DoParseLocalizedString(text, tag), part) << text << tag;
    }
    // The ampersand is decoded first, so "&amp;lt;" becomes "&lt;" and then "<". The closing
    // semicolon may be missing.
    EXPECT_EQ(LanguageTable::ParseHtmlTag("&amp;lt;1&gt &amp2"), "<1> &2");
}

TEST(LanguageTable, EachLanguageHasItsTag) {
    TestRegistry registry;
    registry.add<Data::CsvSyncLoader<LanguageTable>>("LanguageTable");
    registry.write("LanguageTable.csv",
                   "id,languageBtn,twoLetterName,defaultFont,isoCode\n"
                   "Korean,Icon/kr.png,ko,Gothic,ko\nNone\nEnglish,Icon/en.png,en,Sans,en\n");
    const LogCapture log;
    // This has to run before the table is loaded: with no tag to look for, the text is returned
    // whole and a line is logged.
    EXPECT_EQ(LanguageTable::ParseLocalizedString("<en>Hi", LanguageType::English), "<en>Hi");
    EXPECT_THAT(log.lines(), ElementsAre("languageTag is Empty!"));

    Data::loadTable<LanguageTable>();
    const LanguageTable& languages = *Data::GetTable<LanguageTable>();
    // The row None is in the file but is not offered as a language.
    EXPECT_THAT(languages.GetLanguages(), ElementsAre(LanguageType::Korean, LanguageType::English));
    EXPECT_EQ(languages.Get(LanguageType::Korean)->defaultFont, "Gothic");
    EXPECT_EQ(LanguageTable::ParseLocalizedString("<en>Hi<ko>Yo", LanguageType::Korean), "Yo");
    EXPECT_EQ(LanguageTable::ParseLocalizedString("<en>Hi<fr>Salut", LanguageType::Korean),
              "<en>Hi<fr>Salut");
}

TEST(LanguageTable, TheEditionHasADefaultLanguage) {
    TestRegistry registry;
    EXPECT_TRUE(LanguageTable::defaultLanguageTag().absent());
    // The tag is made from the two-letter name, here "xx", put in angle brackets.
    addRow(registry.addTable<LanguageTable>(), LanguageTable::defaultLanguage()).twoLetterName = "xx";
    EXPECT_EQ(LanguageTable::defaultLanguageTag(), "<xx>");
}

} // namespace
} // namespace game
