/*
 * Pins down how CsvParser cuts text into records and fields. The parse helper drains a parser into
 * plain strings, so that a whole text can be compared at once, with or without the option that
 * lets braces protect commas. The last test calls the parser directly, because it is about how
 * long fields stay valid.
 */
#include "data/csv/CsvParser.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using Records = std::vector<std::vector<std::string>>;

Records parse(std::string text, bool braces = false) {
    CsvParser parser(std::move(text), ",", '"', braces);
    Records records;
    while (const CsvParser::Record* record = parser.ParseLine()) {
        records.emplace_back(record->begin(), record->end());
    }
    // The end must be stable: asking again after the last record still gives null.
    EXPECT_EQ(parser.ParseLine(), nullptr);
    return records;
}

TEST(CsvParser, SplitsTextsIntoRecords) {
    // A text of nothing but blanks has no records, yet a blank line between others counts as a
    // record without fields. A final newline adds nothing. In "a"b"c the first pair of quotes is
    // removed and the rest is taken literally, giving ab"c. A quote that is never closed takes in
    // everything up to the end of the text.
    const struct {
        const char* text;
        Records records;
    } cases[] = {
        {"", {}},
        {"  ", {}},
        {"a,b", {{"a", "b"}}},
        {"a\r\nb\nc\n", {{"a"}, {"b"}, {"c"}}},
        {"a\n\n \nb", {{"a"}, {}, {}, {"b"}}},
        {",a,,b,\n,", {{"", "a", "", "b", ""}, {"", ""}}},
        {" a b ,\t\rc\r,\u3000d", {{"a b ", "c\r", "d"}}},
        {"\" a,\"\"b\"\"\",\"\",c", {{" a,\"b\"", "", "c"}}},
        {"\"1\r\n2\n3\",4\n5", {{"1\r\n2\n3", "4"}, {"5"}}},
        {"\"a\"b\"c, \"d\"", {{"ab\"c", "d"}}},
        {"a,\"b,c\nd", {{"a", "b,c\nd"}}},
        {"{a,b}", {{"{a", "b}"}}},
    };
    for (const auto& c : cases) EXPECT_EQ(parse(c.text), c.records) << c.text;
}

TEST(CsvParser, BracesMayProtectAFieldAndStay) {
    // A brace protects only if it opens the field, so x{d,e} is split in two.
    EXPECT_EQ(parse("{a,b}c,x{d,e}\n{f", true), (Records{{"{a,b}c", "x{d", "e}"}, {"{f"}}));
    // Only what opened the field ends it.
    EXPECT_EQ(parse(R"("{a:1}",b)", true), (Records{{"{a:1}", "b"}}));
    // Inside braces two quotes in a row are an empty JSON string and must not shrink to one.
    EXPECT_EQ(parse(R"({"a":"","b":2},c)", true), (Records{{R"({"a":"","b":2})", "c"}}));
    // Braces are matched in pairs: if the first closing one ended the field, the comma before "c"
    // would split it.
    EXPECT_EQ(parse(R"( {"a":{"b":1},"c":"\"}"},d)", true), (Records{{R"({"a":{"b":1},"c":"\"}"})", "d"}}));
    // Here the quote opened the field, so doubled quotes do shrink and the unmatched brace does
    // not swallow b.
    EXPECT_EQ(parse(R"("{""a"":1},{",b)", true), (Records{{R"({"a":1},{)", "b"}}));
}

TEST(CsvParser, FieldsOutliveTheirRecord) {
    CsvParser parser("id,\"na\"\"me\"\n1,2");
    // The header is kept while the parser moves on. Its second field, na"me, does not occur in the
    // input in that form, so its text must stay intact when the next line is parsed.
    const CsvParser::Record header = *parser.ParseLine();
    const CsvParser::Record* line = parser.ParseLine();
    EXPECT_EQ(header, (CsvParser::Record{"id", "na\"me"}));
    EXPECT_EQ(*line, (CsvParser::Record{"1", "2"}));
}

} // namespace
} // namespace game
