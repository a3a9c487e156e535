#pragma once

#include <cstddef>
#include <string>
#include <string_view>

#include "core/generic/Enum.h"
#include "core/text/NumberText.h"

namespace game {

// The kinds of value that a JSON text holds.
GAME_ENUM(JsonToken, Null, Boolean, Integer, Float, String, StartObject, StartArray)

// Walks through a JSON text, value by value. Whatever does not fit throws JsonException. Texts may also stand
// in apostrophes, as in table cells.
//
//     std::string_view name;
//     for (reader.openObject(); reader.nextMember(name);) { ... reads or skips the member's value ... }
class JsonReader {
public:
    // The text must stay where it is while it is read.
    explicit JsonReader(std::string_view text) : text_(text) {}

    // The kind of the value that comes next.
    JsonToken token();

    // Passes over a null. Any other value is left to be read.
    bool takeNull();

    // A text, or a number or truth value as it is written. Good until the next call.
    std::string_view readText();

    // A number, or a text that is one.
    template <class T>
    void read(T& value) {
        const std::string_view text = readText();
        if (!tryParse(text, value)) fail("Error converting value {0} to a number.", text);
    }
    // A truth value, written as such, as a number or as a text.
    void read(bool& value);

    void openObject();
    // False at the object's end. The name is good until the next call.
    bool nextMember(std::string_view& name);
    // The same for names that are read like values, between these two calls.
    bool nextKey();
    void endKey();

    void openArray();
    // False at the array's end.
    bool nextElement();

    void skipValue();

    // Throws when more than blanks follow.
    void finish();

    // Throws JsonException with the place of the value that was read last.
    [[noreturn]] void fail(std::string_view problem, std::string_view value = {}) const;

private:
    char peek();
    void open(char sign);
    bool next(char end);
    void takeWord(std::string_view word);
    std::string_view readString();
    void readEscape();
    std::string_view number() const;
    [[noreturn]] void failUnexpected() const;

    std::string_view text_;
    std::size_t at_ = 0;
    std::size_t start_ = 0; // of the value that was looked at last
    std::string unescaped_;
    int depth_ = 0;
    bool afterValue_ = false; // a comma must come before the next one
};

} // namespace game
