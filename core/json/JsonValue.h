#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/json/JsonReader.h"

namespace game {

class JsonWriter;

// Any JSON value, for documents whose form is not known beforehand. Reading one that is not there gives null,
// so `document["reward"]["items"][0]` needs no tests on its way.
class JsonValue {
public:
    JsonToken token() const { return token_; }
    bool isNull() const { return token_ == JsonToken::Null; }

    // A text, or a number or truth value as it is written; empty for all others.
    const std::string& text() const { return text_; }
    // The value as a number or truth value. Throws FormatException when it is none.
    template <class T>
    T as() const {
        return parse<T>(text_);
    }

    const std::vector<JsonValue>& elements() const { return elements_; }
    const Dictionary<std::string, JsonValue>& members() const { return members_; }
    const JsonValue& operator[](std::size_t index) const;
    const JsonValue& operator[](std::string_view name) const;

    void ReadJson(JsonReader& reader);
    void WriteJson(JsonWriter& writer) const;

private:
    JsonToken token_ = JsonToken::Null;
    std::string text_;
    std::vector<JsonValue> elements_;
    Dictionary<std::string, JsonValue> members_;
};

} // namespace game
