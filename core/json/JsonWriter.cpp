/*
 * Appends JSON to text_ as values arrive. member() merely remembers a name, as the value after it
 * decides: leavesOut() drops the name, or startValue() writes it as a key first. first_ and
 * afterKey_ tell whether a comma is due, and depth_ sets the indentation, so each opening call
 * needs its closing one.
 */
#include "core/json/JsonWriter.h"

#include <cmath>

#include "core/text/Format.h"

namespace game {

namespace {

// Shows that the number is no integer.
std::string floatText(auto value) {
    // "3" becomes "3.0", which JsonReader::token() takes for a Float. A text with a point or an
    // exponent stays as it is.
    const std::string text = toExactText(value);
    return text.find_first_of(".eE") == std::string::npos ? text + ".0" : text;
}

} // namespace

// Whether the value to come is left out with its member.
bool JsonWriter::leavesOut(bool ignored) {
    // Values in arrays or after key() have no name waiting and are never left out, so the elements
    // of a list keep their places.
    if (!ignored || !member_.data()) return false;
    member_ = {};
    return true;
}

void JsonWriter::null() {
    if (leavesOut(style_.ignoreNull || style_.ignoreDefault)) return;
    startValue();
    text_ += "null";
}

void JsonWriter::write(float value) {
    // JSON has no numbers for infinity and NaN, so these are written as texts in quotes.
    std::isfinite(value) ? writeNumber(floatText(value), value == 0) : write(toText(value));
}

void JsonWriter::write(double value) {
    std::isfinite(value) ? writeNumber(floatText(value), value == 0) : write(toText(value));
}

void JsonWriter::write(std::string_view value) {
    startValue();
    quote(value);
}

void JsonWriter::writeName(std::string_view name, bool isDefault) {
    if (!leavesOut(style_.ignoreDefault && isDefault)) write(name);
}

void JsonWriter::writeNumber(std::string_view number, bool isDefault) {
    if (leavesOut(style_.ignoreDefault && isDefault)) return;
    startValue();
    text_ += number;
}

void JsonWriter::openObject() {
    open('{');
}

void JsonWriter::closeObject() {
    close('}');
}

void JsonWriter::openArray() {
    open('[');
}

void JsonWriter::closeArray() {
    close(']');
}

void JsonWriter::key(std::string_view name) {
    startEntry();
    quote(name);
    text_ += style_.beautify ? ": " : ":";
    afterKey_ = true;
}

void JsonWriter::member(std::string_view name) {
    member_ = name;
}

void JsonWriter::keepMember() {
    if (!member_.data()) return;
    key(member_);
    member_ = {};
}

void JsonWriter::startValue() {
    // This must come first, as it may write the key and set afterKey_. A value after a key belongs
    // to an entry already begun, and one at depth 0 to none, so neither gets a comma.
    keepMember();
    if (!afterKey_ && depth_ > 0) startEntry();
    afterKey_ = false;
}

void JsonWriter::startEntry() {
    if (!first_) text_ += ',';
    first_ = false;
    startLine();
}

void JsonWriter::startLine() {
    if (style_.beautify) text_.append(1, '\n').append(2 * depth_, ' ');
}

void JsonWriter::open(char sign) {
    startValue();
    text_ += sign;
    ++depth_;
    first_ = true;
}

void JsonWriter::close(char sign) {
    // Lowered before the line starts, so that the closing sign is indented like the line of the
    // opening one. When nothing was written inside, both signs stay together, as in {}.
    --depth_;
    if (!first_) startLine();
    text_ += sign;
    // What was closed is an entry of its surroundings: in [[],1] this brings the comma before the
    // 1.
    first_ = false;
}

void JsonWriter::quote(std::string_view value) {
    constexpr std::string_view characters = "\"\\\b\f\n\r\t";
    constexpr std::string_view codes = "\"\\bfnrt";
    text_ += '"';
    for (const char c : value) {
        // The tables run side by side: a line break is at index 4 of characters, and index 4 of
        // codes is "n".
        const std::size_t code = characters.find(c);
        if (code != std::string_view::npos) {
            text_.append(1, '\\').append(1, codes[code]);
        } else if (static_cast<unsigned char>(c) < ' ') {
            // Other control characters have no short form. The comparison is unsigned because
            // bytes of UTF-8 from 0x80 on are negative where char is signed, and would end up
            // here.
            text_ += format("\\u{0:x4}", static_cast<int>(c));
        } else {
            text_ += c;
        }
    }
    text_ += '"';
}

} // namespace game
