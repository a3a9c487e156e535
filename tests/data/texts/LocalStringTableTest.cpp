/*
 * Follows texts from a CSV source to the lookup by category and key. The source is first split
 * into raw blocks that hold several languages; the table then takes each block and keeps the texts
 * of its own nation, which must be set before. Further tests cover the binary form of a category
 * and the CSV form of a raw block.
 */
#include "data/texts/LocalStringTable.h"

#include <gmock/gmock.h>

#include "core/generic/Exception.h"
#include "data/framework/CSVTableMultiLine.h"
#include "data/texts/LocalStringRawData.h"
#include "data/texts/QuestDescTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::Pair;

// Holds the odd cases: a 0 as category continues the block, a line without a key or with # is
// dropped, Names has no texts, and ui returns after another category.
constexpr const char* source =
    "category,key,Korean,English\n"
    "ui,OK,확인,OK\n"
    ",cancel,취소,\"Cancel,\\nplease\"\n"
    "0,ok,다시,Again\n"
    ",,비밀,Nobody asks for it\n"
    "# ,lost,잃음,Lost\n"
    "Names,,,\n"
    "ui,close,닫기,Close\n";

std::vector<std::unique_ptr<LocalStringRawData>> blocks() {
    // The rows are moved out of a temporary table, so the caller owns them once it is gone.
    return std::move(CSVTableMultiLine<LocalStringRawData>("", source, [](const TableException& e) {
                         ADD_FAILURE() << e.position << e.e;
                     }).Datas);
}

TEST(LocalStringTable, HasTheTextsOfItsLanguage) {
    const LogCapture log;
    LocalStringTable table;
    table.nation = LanguageType::English;
    for (auto& block : blocks()) table.SetFromRawData(std::move(block));
    // Keys are put in lower case, so "OK" and "ok" collide. The first text stays, and Again is
    // dropped.
    EXPECT_THAT(log.lines(), ElementsAre("[ui] ok  key duplicated"));

    const LocalStringCategory& ui = *table.GetCategory("ui");
    // Both ui blocks end up in one category, in the order of the source, and the written \n has
    // become a line break.
    EXPECT_THAT(ui.GetAllStrings(),
                ElementsAre(Pair("ok", "OK"), Pair("cancel", "Cancel,\nplease"), Pair("close", "Close")));
    EXPECT_EQ(*ui.GetString("ok"), "OK");
    EXPECT_EQ(ui.GetString("OK"), nullptr); // callers know the keys' case
    std::string key;
    EXPECT_TRUE(ui.FindKeyByValue("Close", key));
    EXPECT_EQ(key, "close");
    // The search compares values exactly. On failure it also clears the key found before.
    EXPECT_FALSE(ui.FindKeyByValue("close", key));
    EXPECT_EQ(key, "");

    EXPECT_EQ(table.Get("Names")->GetAllKeys().size(), 0u);
    EXPECT_EQ(table.GetCategory("UI"), nullptr);
    EXPECT_EQ(table.GetCategory("UI", true), table.GetCategory("UI"));
    EXPECT_THROW(table.SetFromRawData(std::make_unique<QuestDescData>()), InvalidCastException);

    table.nation = LanguageType::Thai; // in which nobody wrote anything
    // The same category object is filled again, so the reference ui still holds. A text missing in
    // the nation's language is empty, not null.
    table.SetFromRawData(std::move(blocks()[0]));
    EXPECT_EQ(*ui.GetString("ok"), "");
}

TEST(LocalStringCategory, TravelsInBinaryFormAlone) {
    LocalStringCategory ui;
    ui.categoryName = "ui";
    ui.Add("OK", "확인");
    ui.Add("none", "");
    EXPECT_EQ(roundTrip(ui)->values, ui.values);
    CSVLine line("ui,ok,확인");
    EXPECT_THROW(ui.Set(line.reader), NotImplementedException);

    std::vector<uint8_t> bytes = SynchronizerMem::Save(ui);
    // Half of the bytes cannot fill a category, and reading them must throw instead of leaving a
    // part unnoticed.
    bytes.resize(bytes.size() / 2);
    SynchronizerMem cut(bytes);
    EXPECT_ANY_THROW(ui.sync(cut));
}

TEST(LocalStringRawData, IsWrittenAsTranslatorsRead) {
    LocalStringRawData ui;
    EXPECT_EQ(csvOf(ui), "");
    ui.name = "ui";
    ui.add("ok", {"OK", "확인"});
    ui.units.find("ok")->setString(LanguageType::Japanese, "確認");
    // A key without texts is not written.
    ui.add("empty", {});
    EXPECT_EQ(csvOf(ui), "ui\n,ok,확인,,,,,,,,確認\n");
}

} // namespace
} // namespace game
