#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// Splits CSV text into records of fields. A quoted field may hold delimiters, line ends and doubled quotes.
// Blanks before an unquoted field are dropped, those after it stay. Nothing is an error: a quote that is
// never closed reaches to the end of the text.
//
//     CsvParser parser(std::move(text));
//     while (const CsvParser::Record* record = parser.ParseLine()) { ... }
class CsvParser {
public:
    using Record = std::vector<std::string_view>;

    // useBraceAsQualifier: a field that begins with '{' reaches to the '}' that closes it. Both belong to its
    // value, and so does every quote between them.
    explicit CsvParser(std::string content, std::string_view delimiters = ",", char qualifier = '"',
                       bool useBraceAsQualifier = false);
    CsvParser(const CsvParser&) = delete;
    CsvParser& operator=(const CsvParser&) = delete;

    // The next record, or null at the end of the text; a blank line is a record without fields. The next call
    // fills the same record anew. Its fields stay as long as the parser.
    const Record* ParseLine();
    bool IsDelimiter(char c) const { return delimiters_[static_cast<uint8_t>(c)]; }

    // The bytes of the blank, of whatever alphabet, that the text begins with; 0 when it begins with none.
    static std::size_t blankLength(std::string_view text);

    // Lets go of the text before the parser itself goes.
    void Dispose();

    // Loaders hand over each text before they parse it. Does nothing: a place for a check while editing
    // tables.
    static void test(std::string_view /*path*/, std::string_view /*csvText*/) {}

private:
    bool takeLineEnd();
    void beginField(char c);
    void continueField(char c);
    void continueProtected(char c);
    void store(char c) { *valueEnd_++ = c; }
    void endField();

    std::string content_;                // the value of a field is put together in the field's own place
    std::array<bool, 256> delimiters_{}; // by character
    char qualifier_;
    bool useBraceAsQualifier_;

    Record record_;
    char* at_; // the next character to read
    char* end_;
    char* value_; // of the field that is being read, as far as it is known
    char* valueEnd_;
    char closer_ = 0; // of the quote or brace that is still open, or 0
};

} // namespace game
