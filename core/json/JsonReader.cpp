/*
 * Reads a JSON text in place, one value at a time as the caller asks for it, and builds no tree.
 * peek() passes blanks and sets start_, the place that errors name, while at_ moves on as
 * characters are taken. Taking a value sets afterValue_, and next() then demands a comma before
 * another one. open() and next() keep depth_ in balance, so a caller goes on with nextMember() or
 * nextElement() until it gives false. Strings without escapes are views into the source; others
 * are put together in unescaped_.
 */
#include "core/json/JsonReader.h"

#include <algorithm>
#include <charconv>

#include "core/generic/EnumUtil.h"
#include "core/json/JsonException.h"
#include "core/text/Utf16.h"

namespace game {

namespace {

// Deeper texts are refused, so that none exhausts the stack.
constexpr int maxDepth = 100;

bool isDigit(char c) {
    return c >= '0' && c <= '9';
}

} // namespace

void JsonReader::fail(std::string_view problem, std::string_view value) const {
    const std::string_view before = text_.substr(0, start_);
    const std::size_t lineStart = before.rfind('\n') + 1; // 0 on the first line
    throw JsonException(problem, value, 1 + static_cast<int>(std::count(before.begin(), before.end(), '\n')),
                        1 + utf16Length(before.substr(lineStart)));
}

void JsonReader::failUnexpected() const {
    if (start_ == text_.size()) fail("Unexpected end of the text.");
    fail("Unexpected character.");
}

// The first character of what comes next, 0 at the end.
char JsonReader::peek() {
    while (at_ < text_.size() && (text_[at_] == ' ' || (text_[at_] >= '\t' && text_[at_] <= '\r'))) ++at_;
    start_ = at_;
    return at_ < text_.size() ? text_[at_] : '\0';
}

JsonToken JsonReader::token() {
    switch (peek()) {
        case '{':
            return JsonToken::StartObject;
        case '[':
            return JsonToken::StartArray;
        case '"':
        case '\'':
            return JsonToken::String;
        case 't':
        case 'f':
            return JsonToken::Boolean;
        case 'n':
            return JsonToken::Null;
        default:
            // At the end of the text number() finds no digit and throws, so no token stands for
            // the end. 12 is an Integer, 12.0 and 1e3 are Floats.
            return number().find_first_of(".eE") == std::string_view::npos ? JsonToken::Integer
                                                                           : JsonToken::Float;
    }
}

bool JsonReader::takeNull() {
    if (peek() != 'n') return false;
    takeWord("null");
    return true;
}

std::string_view JsonReader::readText() {
    const char first = peek();
    if (first == '"' || first == '\'') return readString();
    if (first == 't' || first == 'f') {
        takeWord(first == 't' ? "true" : "false");
    } else if (first == '{' || first == '[' || first == 'n') {
        fail("Unexpected token " + EnumUtil<JsonToken>::ToString(token()) + ".");
    } else {
        // number() leaves at_ alone, so that token() can look at a number without taking it. The
        // taking happens here.
        at_ += number().size();
        afterValue_ = true;
    }
    return text_.substr(start_, at_ - start_);
}

void JsonReader::read(bool& value) {
    const std::string_view text = readText();
    double number = 0;
    if (tryParse(text, value)) return;
    // What is no truth value gets a second try as a number, of which all but 0 count as true.
    if (!tryParse(text, number)) fail("Error converting value {0} to a truth value.", text);
    value = number != 0;
}

void JsonReader::takeWord(std::string_view word) {
    if (text_.substr(at_, word.size()) != word) failUnexpected();
    at_ += word.size();
    afterValue_ = true;
}

// The number that starts here. Its value is not looked at.
std::string_view JsonReader::number() const {
    // at_ must already be at the first character, where peek() leaves it. "-1.5e3" is taken as
    // "-", "1", ".5", "e" and "3". The scan stops at what does not fit: "12x" gives 12, and the x
    // is refused later by next() or finish().
    std::size_t end = at_;
    const auto takeIf = [&](std::string_view signs) {
        const bool there = end < text_.size() && signs.find(text_[end]) != std::string_view::npos;
        if (there) ++end;
        return there;
    };
    const auto takeDigits = [&] {
        if (end == text_.size() || !isDigit(text_[end])) failUnexpected();
        while (end < text_.size() && isDigit(text_[end])) ++end;
    };
    takeIf("-");
    takeDigits();
    if (takeIf(".")) takeDigits();
    if (takeIf("eE")) {
        takeIf("+-");
        takeDigits();
    }
    return text_.substr(at_, end - at_);
}

std::string_view JsonReader::readString() {
    const char quote = text_[at_++];
    unescaped_.clear();
    for (;;) {
        const std::size_t start = at_;
        while (at_ < text_.size() && text_[at_] != quote && text_[at_] != '\\') ++at_;
        if (at_ == text_.size()) fail("Unterminated text.");
        const std::string_view piece = text_.substr(start, at_ - start);
        if (text_[at_] == quote) {
            ++at_;
            afterValue_ = true;
            // Without escapes nothing is copied. Otherwise the view points into unescaped_, which
            // the next string clears, so a caller that keeps the text must copy it.
            return unescaped_.empty() ? piece : unescaped_ += piece;
        }
        unescaped_ += piece;
        readEscape();
    }
}

void JsonReader::readEscape() {
    constexpr std::string_view codes = "\"'\\/bfnrt";
    constexpr std::string_view characters = "\"'\\/\b\f\n\r\t";
    // The two tables run side by side: "n" is at index 6 of codes, and index 6 of characters is
    // the line break. A backslash that ends the text finds nothing here and fails below.
    const std::size_t code = at_ + 1 < text_.size() ? codes.find(text_[at_ + 1]) : std::string_view::npos;
    if (code != std::string_view::npos) {
        unescaped_ += characters[code];
        at_ += 2;
        return;
    }
    // Two of these in a row may be one character.
    std::u16string units;
    for (; text_.substr(at_, 2) == "\\u"; at_ += 6) {
        const std::string_view digits = text_.substr(at_ + 2, 4);
        uint16_t unit = 0;
        const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), unit, 16);
        // from_chars stops at the first character that is no hexadecimal digit, so its end is
        // compared too. "12g4" stops after two and is refused.
        if (digits.size() < 4 || end != digits.data() + 4) fail("Bad escape sequence.");
        units += static_cast<char16_t>(unit);
    }
    if (units.empty()) fail("Bad escape sequence.");
    unescaped_ += toUtf8(units);
}

void JsonReader::open(char sign) {
    if (peek() != sign) {
        fail("Unexpected token " + EnumUtil<JsonToken>::ToString(token()) + " in place of " +
             (sign == '{' ? "an object." : "an array."));
    }
    // The 100th level still opens, the 101st throws. This also bounds the recursion of
    // skipValue().
    if (++depth_ > maxDepth) fail("The text is nested too deeply.");
    ++at_;
    afterValue_ = false;
}

// Moves to the next value of an object or array, or past its end.
bool JsonReader::next(char end) {
    // The end is looked for before the comma, so an empty object or array closes at once.
    const char sign = peek();
    if (sign == end) {
        ++at_;
        --depth_;
        // The object or array that closes is itself a value of the one around it, where a comma is
        // due next.
        afterValue_ = true;
        return false;
    }
    if (!afterValue_) return true;
    if (sign != ',') failUnexpected();
    ++at_;
    afterValue_ = false;
    return true;
}

void JsonReader::openObject() {
    open('{');
}

bool JsonReader::nextMember(std::string_view& name) {
    if (!nextKey()) return false;
    name = readString();
    endKey();
    return true;
}

bool JsonReader::nextKey() {
    if (!next('}')) return false;
    const char quote = peek();
    if (quote != '"' && quote != '\'') failUnexpected();
    return true;
}

void JsonReader::endKey() {
    if (peek() != ':') failUnexpected();
    ++at_;
    // A name read like a value has set this. Clearing it marks that the member's own value is
    // still to come.
    afterValue_ = false;
}

void JsonReader::openArray() {
    open('[');
}

bool JsonReader::nextElement() {
    return next(']');
}

// Goes through the same calls as real reading, so a skipped part must be well formed too, and at_
// ends right behind it.
void JsonReader::skipValue() {
    std::string_view name;
    switch (token()) {
        case JsonToken::StartObject:
            for (openObject(); nextMember(name);) skipValue();
            break;
        case JsonToken::StartArray:
            for (openArray(); nextElement();) skipValue();
            break;
        default:
            if (!takeNull()) readText();
    }
}

void JsonReader::finish() {
    // Passes the blanks and moves start_ behind them; without it start_ would still be at the last
    // value.
    peek();
    if (start_ != text_.size()) failUnexpected();
}

} // namespace game
