/*
 * Checks the reader that turns the cells of one CSV line into values. Each Parse call takes the
 * next cell, or several for compound values, and an empty cell gives the default or an absent
 * value. Text that doesn't fit is refused with an exception for some types and quietly replaced
 * for others, and these tests pin down which. ResourceChecker and MisreadCells::areTold are shared
 * by all readers, so a test that sets them puts them back. The last test feeds random text to many
 * of the calls.
 */
#include "data/csv/CSVLineReader.h"

#include <functional>
#include <random>

#include <gmock/gmock.h>

#include "core/assets/LiteralManager.h"
#include "core/effects/CameraEffectData.h"
#include "core/effects/CameraShake.h"
#include "core/effects/DefaultMeshes.h"
#include "core/effects/EffectDataOld.h"
#include "core/generic/Exception.h"
#include "core/time/DateTimeOffset.h"
#include "data/abilities/BonusAbility.h"
#include "data/abilities/MonsterAbilityType.h"
#include "data/csv/CSVTableHelper.h"
#include "data/csv/MisreadCells.h"
#include "data/items/ItemBuffOpInfo.h"
#include "data/items/models/EquipInfo.h"
#include "data/states/SkillBuffUnit.h"
#include "tests/support/LogCapture.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

// The gap before Best shows that names are looked up rather than positions.
GAME_ENUM(Grade, None, C, B, Best = 9)

// What one call reads from a cell. The cell may hold anything but quotes.
template <class Read>
auto cell(const std::string& text, Read read) {
    // The quotes keep commas and line breaks inside the one cell; a quote in the text would end it
    // early.
    CSVLine line('"' + text + '"');
    // Returned by value, since the line is gone after this.
    return read(line.reader);
}

// The message of what it throws instead.
template <class Read>
std::string failure(const std::string& text, Read read) {
    // Only a FormatException counts; another exception leaves the helper and fails the test.
    try {
        cell(text, read);
    } catch (const FormatException& e) {
        return e.what();
    }
    return "no failure";
}

TEST(CSVTableHelper, NamesColumnsAsSpreadsheetsDo) {
    // There is no digit for zero in this numbering: 25 is Z, 26 starts again at AA, and 26 + 26 *
    // 26 = 702 is the first with three letters. -1 is the place before the first cell.
    const std::pair<int32_t, const char*> cases[] = {{-1, "@"},  {0, "A"},    {25, "Z"},   {26, "AA"},
                                                     {52, "BA"}, {701, "ZZ"}, {702, "AAA"}};
    for (const auto& [index, letters] : cases) {
        EXPECT_EQ(CSVTableHelper::convertToExcelColumn(index), letters);
    }
}

TEST(CSVLineReader, WalksALineAndKnowsItsPlace) {
    CSVLine line("a,7", "id,count");
    CSVLineReader& reader = line.reader;
    // No cell has been read yet, hence the column @.
    EXPECT_EQ(reader.ResrcPosition(), "Table 2,@");
    EXPECT_EQ(reader.ParseString(), "a");
    const auto readInt = [&] { return reader.ParseInt(5); };
    const auto [header, count] = reader.GetHeaderAndValue(readInt);
    EXPECT_EQ(header, "count");
    EXPECT_EQ(count, 7);
    EXPECT_EQ(reader.ResrcPosition(), "Table 2,B");
    EXPECT_EQ(reader.LastValue(), "7");

    // Past the end, every cell is empty.
    const auto [noHeader, noCount] = reader.GetHeaderAndValue(readInt);
    EXPECT_TRUE(noHeader.absent());
    EXPECT_EQ(noCount, 5);
    EXPECT_TRUE(reader.ParseString().absent());
    // Reads past the end don't move the column, so it stays at the number of cells.
    EXPECT_EQ(reader.lineData.column(), 2);
}

TEST(CSVLineReader, EmptyCellsGiveTheDefault) {
    CSVLine line("");
    CSVLineReader& reader = line.reader;
    EXPECT_EQ(reader.ParseUInt(5), 5);
    // The default counts for an empty cell alone; a cell with a space is FALSE even here, as
    // ReadsFlags shows.
    EXPECT_TRUE(reader.ParseBool(true));
    EXPECT_EQ(reader.ParseEnum(Grade::B), Grade::B);
    EXPECT_EQ(reader.ParseAmount(Amount::Rate(2)), Maybe<Amount>(Amount::Rate(2)));
    EXPECT_EQ(reader.ParseTuple2({1, 2}), Tuple2(1, 2));
    EXPECT_EQ(reader.ParseVector3({1, 1, 1}), (Vector3{1, 1, 1}));
    EXPECT_EQ(reader.ParseIntList(';', {1}), (List<int32_t>{1}));
    EXPECT_TRUE(reader.ParseVec3List().absent());
    EXPECT_TRUE(reader.ParseDuration().absent());
    EXPECT_EQ(reader.ParseDateTime(), DateTimeOffset());
    EXPECT_EQ(reader.ParseGameDay(3), 3);
}

TEST(CSVLineReader, ReadsNumbersAndRefusesOtherTexts) {
    const auto readInt = [](CSVLineReader& r) { return r.ParseInt(); };
    const auto readByte = [](CSVLineReader& r) { return r.ParseByte(); };
    const auto readFloat = [](CSVLineReader& r) { return r.ParseFloat(); };
    // Spaces around a number are allowed, but a cell with nothing else is an error and not an
    // empty cell.
    EXPECT_EQ(cell(" -12 ", readInt), -12);
    EXPECT_EQ(cell("18446744073709551615", [](CSVLineReader& r) { return r.ParseULong(); }), UINT64_MAX);
    for (const char* text : {"1.5", "x", "1,000", " "}) {
        EXPECT_THROW(cell(text, readInt), FormatException) << text;
    }
    // A whole number that is too large has its own exception, so it can be told from text that is
    // no number.
    EXPECT_THROW(cell("2147483648", readInt), OverflowException);
    EXPECT_THROW(cell("256", readByte), OverflowException);
    EXPECT_EQ(cell("1.5e2", readFloat), 150);
    // Unlike whole numbers, fractions accept commas between thousands, but none after the decimal
    // point.
    EXPECT_EQ(cell("-1,234.5", readFloat), -1234.5f);
    EXPECT_THROW(cell("1.5,2", readFloat), FormatException);
}

TEST(CSVLineReader, ReadsFlags) {
    const auto read = [](CSVLineReader& r) { return r.ParseBool(true); };
    EXPECT_TRUE(cell("TRUE", read));
    // Anything other than true counts as false without an exception, whereas an element of a list
    // must be one of the two words.
    for (const char* text : {"1", "yes", " "}) EXPECT_FALSE(cell(text, read)) << text;
    const auto readList = [](CSVLineReader& r) { return r.ParseBoolList(); };
    EXPECT_EQ(cell("true; False", readList), (List<bool>{true, false}));
    EXPECT_THROW(cell("true;1", readList), FormatException);
}

// An item would go on being sold, and a monster be stronger in place of weaker.
TEST(CSVLineReader, TellsWhoeverWritesTablesWhatCountsAsSomethingElse) {
    const LogCapture log;
    // Switched on for this test alone and off again below, or later tests that compare the log
    // would see extra lines.
    MisreadCells::areTold = true;
    for (const char* text : {"True", "FALSE", "0", "yes"})
        cell(text, [](CSVLineReader& r) { return r.ParseBool(); });
    for (const char* text : {"strength", "PhysicalAttak"})
        cell(text, [](CSVLineReader& r) { return r.ParseBonusAbility(); });
    // Commas are dropped before parsing, so 0,5 is read as 05, which is 5. Groups of three digits
    // as in 1,234.5 are accepted silently; 0,125 has such a group too but is reported, as no
    // number with thousands starts with 0.
    for (const char* text : {"1,234.5", "-2,000,000", "0,5", "1,25", "0,125"}) // some spreadsheets write so
        cell(text, [](CSVLineReader& r) { return r.ParseFloat(); });
    cell("12,5%", [](CSVLineReader& r) { return r.ParseAmount(); });
    MisreadCells::areTold = false;
    // True, FALSE, 0 and strength are absent from the list: they are proper values, whatever their
    // case.
    EXPECT_THAT(log.lines(),
                testing::ElementsAre(testing::HasSubstr(",A errorValue:yes counts as FALSE"),
                                     testing::HasSubstr(",A errorValue:PhysicalAttak counts as Strength"),
                                     testing::HasSubstr(",A errorValue:0,5 counts as 05"),
                                     testing::HasSubstr(",A errorValue:1,25 counts as 125"),
                                     testing::HasSubstr(",A errorValue:0,125 counts as 0125"),
                                     testing::HasSubstr(",A errorValue:12,5% counts as 125%")));
}

TEST(CSVLineReader, ReadsAmountsAndPairs) {
    const auto amount = [](CSVLineReader& r) { return *r.ParseAmount(); };
    // A plain number is a fixed amount, and a percent sign makes it a rate: 5% is 0.05.
    EXPECT_EQ(cell("5", amount), Amount::Point(5));
    EXPECT_EQ(cell("5%", amount), Amount::Rate(0.05f));
    EXPECT_THROW(cell("%", amount), FormatException);

    const auto pair = [](CSVLineReader& r) { return r.ParseTuple2(); };
    // One number stands for both halves and a third is ignored, but an empty second half is an
    // error.
    EXPECT_EQ(cell("7", pair), Tuple2(7, 7));
    EXPECT_EQ(cell("3;4;5", pair), Tuple2(3, 4));
    EXPECT_THROW(cell("3;", pair), FormatException);

    const auto vector = [](CSVLineReader& r) { return r.ParseVector3({9, 9, 9}); };
    EXPECT_EQ(cell("1;2;3", vector), (Vector3{1, 2, 3}));
    // A vector with too few numbers becomes the default as a whole, without an exception.
    EXPECT_EQ(cell("1;2", vector), (Vector3{9, 9, 9}));
}

TEST(CSVLineReader, ReadsEnumerationsByName) {
    const LogCapture log;
    const auto grade = [](CSVLineReader& r) { return r.ParseEnum<Grade>(); };
    const auto grades = [](CSVLineReader& r) { return r.ParseEnumList<Grade>(); };
    const auto ability = [](CSVLineReader& r) { return r.ParseEnum<MonsterAbilityType>(); };
    EXPECT_EQ(cell("best", grade), Grade::Best);
    // Empty elements are skipped, and names match in any case.
    EXPECT_EQ(cell("b;;C", grades), (List<Grade>{Grade::B, Grade::C}));
    EXPECT_EQ(cell("maxhp", ability), MonsterAbilityType::MaxHp);
    EXPECT_EQ(failure("Worst", grade), "ParseEnum failed type:Grade val:Worst");
    // The message quotes the whole cell, not just the element that failed.
    EXPECT_EQ(failure("B;Worst", grades), "ParseEnum failed type:Grade val:B;Worst");
    // A number is not accepted in place of a name.
    EXPECT_EQ(failure("10", ability), "ParseEnum failed type:MonsterAbilityType val:10");
}

TEST(CSVLineReader, ReadsLists) {
    const auto texts = [](CSVLineReader& r) { return r.ParseStrList(); };
    const auto textsUnlessZero = [](CSVLineReader& r) { return r.ParseStrList(';', {}, true); };
    EXPECT_EQ(cell(";a;;b;", texts), (List<std::string>{"a", "b"}));
    // A lone separator gives a list that is present but empty, unlike an empty cell.
    EXPECT_TRUE(cell(";", texts).present());
    EXPECT_EQ(cell("0", texts), (List<std::string>{"0"}));
    // With the last argument set, a cell of 0 means that there is no list.
    EXPECT_TRUE(cell("0", textsUnlessZero).absent());

    const auto vectors = [](CSVLineReader& r) { return r.ParseVec3List(); };
    // Numbers are taken in threes and the rest is left out, so two numbers give an empty list. An
    // empty number in between is not skipped as it is for texts, but refused.
    EXPECT_EQ(cell("1;2;3;4;5", vectors), (List<Vec3>{Vec3{1, 2, 3}}));
    EXPECT_TRUE(cell("1;2", vectors).present());
    EXPECT_THROW(cell("1;;3", vectors), FormatException);
}

TEST(CSVLineReader, CompletesAssetPathsAndShowsThemToAChecker) {
    struct Checker : CSVLineReader::IResourceChecker {
        std::vector<std::string> seen;
        bool note(const AssetPath& path, std::string_view position) {
            // Notes the completed path, so the expected list below shows what the checker gets and
            // not what the cell says.
            seen.push_back(path.path() + " at " + std::string(position));
            return false;
        }
        void setReading(const std::type_info&, const void*) override {}
        bool checkTexture(const TexturePath& p, std::string_view at) override { return note(p, at); }
        bool checkResource(const ResourcePath& p, std::string_view at) override { return note(p, at); }
        bool checkAudio(const SoundPath& p, std::string_view at) override { return note(p, at); }
        bool checkMaterial(const MaterialPath& p, std::string_view at) override { return note(p, at); }
    } checker;
    // The pointer leads to a local object and must be cleared before the test ends, or later
    // readers would call a checker that is gone.
    CSVLineReader::ResourceChecker = &checker;
    CSVLine line("fx/hit,fx.d/hit.,ui/a.png;ui/b,,snd/hit.ogg,m/skin");
    CSVLineReader& reader = line.reader;
    EXPECT_EQ(reader.ParseResource().path(), "fx/hit.prefab");
    // Neither the dot in the folder nor the one at the end counts as an ending, so .png is added
    // after the last dot.
    EXPECT_EQ(reader.ParseTexture().path(), "fx.d/hit..png");
    EXPECT_EQ(reader.ParseTexList()[1].path(), "ui/b.png");
    // An empty cell isn't shown to the checker: column D is missing from what it saw.
    EXPECT_FALSE(reader.ParseTexture());
    reader.ParseSound();
    reader.ParseMaterial({}, ".mat");
    // Without a line there is no column, so the path itself serves as the position.
    CSVLineReader::StaticParseResource("fx/hit");
    CSVLineReader::ResourceChecker = nullptr;
    EXPECT_EQ(checker.seen,
              (std::vector<std::string>{"fx/hit.prefab at Table 2,A", "fx.d/hit..png at Table 2,B",
                                        "ui/a.png at Table 2,C", "ui/b.png at Table 2,C",
                                        "snd/hit.ogg at Table 2,E", "m/skin.mat at Table 2,F",
                                        "fx/hit.prefab at StaticParseResource fx/hit.prefab"}));
}

TEST(CSVLineReader, ReadsDatesOfThisDevice) {
    const auto local = [](int day, int hour, int minute, int second) {
        return DateTimeOffset::local(DateTimeOffset::ticksOf(2024, 3, day, hour, minute, second));
    };
    EXPECT_EQ(CSVLineReader::ConvertDateTime("2024-03-05", false), local(5, 0, 0, 0));
    // With true, midnight becomes the last second of the day even when it is written out, while
    // another time stays as it is.
    EXPECT_EQ(CSVLineReader::ConvertDateTime("2024-03-05 00:00:00", true), local(5, 23, 59, 59));
    EXPECT_EQ(CSVLineReader::ConvertDateTime("2024-03-05 10:00", true), local(5, 10, 0, 0));
    // Unreadable text gives the empty date here, but ParseGameDay below throws for the same text.
    EXPECT_EQ(CSVLineReader::ConvertDateTime("soon", true), DateTimeOffset());
    const auto gameDay = [](CSVLineReader& r) { return r.ParseGameDay(); };
    EXPECT_EQ(cell("2024-03-06", gameDay), cell("2024-03-05", gameDay) + 1);
    EXPECT_THROW(cell("soon", gameDay), FormatException);
}

TEST(CSVLineReader, RepeatsACall) {
    CSVLine line("1,,3,a;b,,c,5%,,7,,Elf,0,2");
    CSVLineReader& reader = line.reader;
    // The calls share one reader, so each starts at the cell where the one before it stopped.
    // ParseMulti keeps empty cells as the default.
    EXPECT_EQ(reader.ParseMulti(3, [&] { return reader.ParseInt(-1); }), (std::vector{1, -1, 3}));
    // Joins the lists of the cells into one, and the empty cell in the middle adds nothing.
    EXPECT_EQ(reader.ParseMultiNotNull2(3, [&] { return reader.ParseStrList(); }),
              (std::vector<std::string>{"a", "b", "c"}));
    EXPECT_EQ(reader.ParseMultiNotNull(3, [&] { return reader.ParseAmount(); }),
              (std::vector{Amount::Rate(0.05f), Amount::Point(7)}));
    EXPECT_EQ(reader.ParseMultiNotNull(2, [&] { return reader.ParseRaceType(); }),
              (std::vector{RaceType("Elf")}));
    // A plain number can't be absent, so the 0 stays in the list.
    EXPECT_EQ(reader.ParseMultiNotNull(2, [&] { return reader.ParseInt(); }), (std::vector{0, 2}));
}

TEST(CSVLineReader, ValuesOfSeveralCellsTakeThemAllEvenWhenAbsent) {
    // The x marks the cell after the value. The column returned must be the one of x, or the next
    // value of the row would be read from the wrong cell.
    const auto columnsOfAbsent = [](const char* text, auto read) {
        CSVLine line(text);
        EXPECT_TRUE(read(line.reader).absent()) << text;
        return line.reader.lineData.column();
    };
    EXPECT_EQ(columnsOfAbsent("0,1,1,1,x", [](auto& r) { return r.ParseCameraShake(); }), 4);
    // The third cell is empty here, so a value can be absent although its first cells are filled.
    EXPECT_EQ(columnsOfAbsent("1,1,,x", [](auto& r) { return r.ParseCameraEffectData(); }), 3);
    EXPECT_EQ(columnsOfAbsent(",1,1,1,1,b,,,,ground,x", [](auto& r) { return r.ParseEffectData(); }), 10);
    EXPECT_EQ(columnsOfAbsent(",a/b,c,TRUE,,,,x", [](auto& r) { return r.ParseEquipInfo(); }), 7);
    EXPECT_EQ(columnsOfAbsent(",,,,,,hand,x", [](auto& r) { return r.ParseDefaultMeshes(); }), 7);
    EXPECT_EQ(columnsOfAbsent(",1,x", [](auto& r) { return r.ParseBonusAbility(); }), 2);
    EXPECT_EQ(columnsOfAbsent("None,1,x", [](auto& r) { return r.ParseSkillBuffUnit(); }), 2);
    EXPECT_EQ(columnsOfAbsent(",1,1,x", [](auto& r) { return r.ParseItemBuffOpInfo(); }), 3);
    // An ability without an amount is a value, with zero points.
    EXPECT_EQ(cell("MaxHp", [](auto& r) { return r.ParseSkillBuffUnit(); })->amount, Amount::ZeroPoint);
}

TEST(CSVLineReader, AnUnknownAbilityOfABonusIsTheFirstOneAndAnUnknownPartIsRefused) {
    const LogCapture log;
    // While areTold is off, the misspelt name becomes Strength without a word in the log.
    EXPECT_EQ(cell("Agilty,5", [](auto& r) { return r.ParseBonusAbility(); })->type,
              MonsterAbilityType::Strength);
    EXPECT_TRUE(log.lines().empty());
    // An unknown part, by contrast, both throws and logs.
    EXPECT_THROW(cell("Hed", [](auto& r) { return r.ParseEquipInfo(); }), ArgumentException);
    EXPECT_EQ(log.lines(), std::vector<std::string>{"ParseEnum Exception game::PartType Hed"});
}

TEST(CSVLineReader, AnyTextIsReadOrRefused) {
    const std::function<void(CSVLineReader&)> reads[] = {
        [](CSVLineReader& r) { r.ParseInt(); },       [](CSVLineReader& r) { r.ParseFloat(); },
        [](CSVLineReader& r) { r.ParseAmount(); },    [](CSVLineReader& r) { r.ParseTuple2(); },
        [](CSVLineReader& r) { r.ParseVec3(); },      [](CSVLineReader& r) { r.ParseVec3List(); },
        [](CSVLineReader& r) { r.ParseByteList(); },  [](CSVLineReader& r) { r.ParseEnumList<Grade>(); },
        [](CSVLineReader& r) { r.ParseDateTime(); },  [](CSVLineReader& r) { r.ParseDuration(); },
        [](CSVLineReader& r) { r.ParseTexture(); },   [](CSVLineReader& r) { r.ParseGameDay(); },
        [](CSVLineReader& r) { r.ParseEquipInfo(); }, [](CSVLineReader& r) { r.ParseString(); },
    };
    // Separators appear several times so that they are drawn more often and the texts fall into
    // many cells. The last three bytes belong to longer UTF-8 characters and mostly end up in
    // broken sequences.
    constexpr std::string_view letters = ",,,,;;;\"\"{}\r\n 0123456789-+.:%/eTZB\xE3\x80\xC2";
    // The fixed seed gives the same texts in each run, so a failure can be repeated.
    std::mt19937 random(1);
    for (int i = 0; i < 5000; ++i) {
        std::string text(random() % 60, '\0');
        for (char& c : text) c = letters[random() % letters.size()];
        CsvParser parser(text, ",", '"', i % 2 == 0);
        while (const CsvParser::Record* record = parser.ParseLine()) {
            CSVLineData data("Table", *record, 0);
            CSVLineReader reader(nullptr, data);
            // There are as many reads as cells, but some reads take several, so the later ones
            // often run past the end of the line.
            for (std::size_t cell = 0; cell < record->size(); ++cell) {
                try {
                    reads[random() % std::size(reads)](reader);
                } catch (const Exception&) {
                }
            }
        }
    }
}

} // namespace
} // namespace game
