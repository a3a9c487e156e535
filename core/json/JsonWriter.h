#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

namespace game {

// How a JSON text is written.
struct JsonStyle {
    bool beautify = false;      // over several lines, indented
    bool ignoreNull = false;    // leaves out record members that are absent
    bool ignoreDefault = false; // leaves those out too, and numbers, truth values and enumerations that are 0
};

// Builds a JSON text, value by value.
class JsonWriter {
public:
    explicit JsonWriter(JsonStyle style = {}) : style_(style) {}

    void null();
    void write(std::integral auto value) {
        if constexpr (std::same_as<decltype(value), bool>) {
            writeNumber(value ? "true" : "false", !value);
        } else {
            writeNumber(std::to_string(value), value == 0);
        }
    }
    void write(float value);
    void write(double value);
    void write(std::string_view value);
    // A number or truth value that is text already.
    void writeLiteral(std::string_view literal) { writeNumber(literal, false); }
    // An enumeration's value by its name.
    void writeName(std::string_view name, bool isDefault);

    void openObject();
    void closeObject();
    void openArray();
    void closeArray();

    // The name of the entry whose value is written next.
    void key(std::string_view name);
    // The same for a record's member, which the style may leave out.
    void member(std::string_view name);
    // Keeps the member that was named last, whatever its value turns out to be.
    void keepMember();

    const std::string& text() const { return text_; }

private:
    bool leavesOut(bool ignored);
    void startValue();
    void startEntry();
    void startLine();
    void open(char sign);
    void close(char sign);
    void writeNumber(std::string_view number, bool isDefault);
    void quote(std::string_view value);

    JsonStyle style_;
    std::string text_;
    std::string_view member_; // named, but not written yet
    int depth_ = 0;
    bool first_ = true;     // in its object or array
    bool afterKey_ = false; // the value belongs behind it
};

} // namespace game
