/*
 * Checks a text kept in seven languages: its order of cells, its lookup by language, and
 * SetNation, which reduces it to one language. The fallback for a missing language comes from a
 * static setting of LanguageTable.
 */
#include "data/texts/LocalStringSet.h"

#include <gtest/gtest.h>

#include "data/csv/CSVCells.h"
#include "data/texts/LanguageTable.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

std::string cellsOf(LocalStringSet set) {
    CSVWriter writer;
    // CSVCells built over a writer puts the cells out; built over a reader, as in the tests below,
    // it fills the set.
    CSVCells c(writer);
    set.cells(c);
    return writer.Build();
}

TEST(LocalStringSet, HasSevenLanguages) {
    LocalStringSet read;
    EXPECT_TRUE(read.IsEmpty());
    CSVLine line("ko,en,zh,cn,th,id,ja");
    CSVCells(line.reader)(read);
    EXPECT_EQ(cellsOf(read), "ko,en,zh,cn,th,id,ja");
    EXPECT_FALSE(read.IsEmpty());

    LocalStringSet set = *roundTrip(read);
    // German and None have no cell of their own and give an empty text.
    const std::pair<LanguageType, std::string_view> cases[] = {
        {LanguageType::Korean, "ko"},         {LanguageType::English, "en"}, {LanguageType::Chinese, "zh"},
        {LanguageType::Chinese_Simple, "cn"}, {LanguageType::Thai, "th"},    {LanguageType::Indonesia, "id"},
        {LanguageType::Japanese, "ja"},       {LanguageType::German, ""},    {LanguageType::None, ""}};
    for (const auto& [language, text] : cases) EXPECT_EQ(set.GetMsg(language), text);

    set.SetNation(LanguageType::Japanese);
    EXPECT_EQ(cellsOf(set), ",,,,,,ja");
    // Only Japanese was left, so choosing a language without a cell empties the set.
    set.SetNation(LanguageType::German);
    EXPECT_TRUE(set.IsEmpty() && set.msg_jpn.absent());
}

// People would move their lips and say nothing.
TEST(LocalStringSet, HasTheUsualLanguageInPlaceOfAMissingOne) {
    LanguageTable::usual = LanguageType::English;
    // The English text moves into the seventh cell, the Japanese one, so a later lookup by
    // Japanese finds it.
    for (const auto& [cells, kept] : {std::pair("ko,en", ",,,,,,en"), {"ko,en,,,,,ja", ",,,,,,ja"}}) {
        LocalStringSet set;
        CSVLine line(cells);
        CSVCells(line.reader)(set);
        set.SetNation(LanguageType::Japanese);
        EXPECT_EQ(cellsOf(set), kept);
    }
    // The setting is shared by the whole process. Left at English, it would change what SetNation
    // does in tests that run afterwards.
    LanguageTable::usual = LanguageType::None;
}

} // namespace
} // namespace game
