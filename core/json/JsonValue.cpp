/*
 * Keeps a JSON value as a tree whose token_ tells which of text_, elements_ and members_ is
 * filled. Reading and writing both branch on it, and the converters of the two containers come
 * back here for the values inside.
 */
#include "core/json/JsonValue.h"

#include "core/json/JsonConverter.h"

namespace game {

namespace {
// Shared by all failed lookups. Its own containers are empty, so a further lookup in it ends here
// again.
const JsonValue null;
}

const JsonValue& JsonValue::operator[](std::size_t index) const {
    return index < elements_.size() ? elements_[index] : null;
}

const JsonValue& JsonValue::operator[](std::string_view name) const {
    const JsonValue* member = members_.find(name);
    return member ? *member : null;
}

void JsonValue::ReadJson(JsonReader& reader) {
    *this = JsonValue();
    // token() takes nothing, so the call chosen below still finds the value from its first
    // character.
    token_ = reader.token();
    switch (token_) {
        case JsonToken::Null:
            reader.takeNull();
            break;
        case JsonToken::StartArray:
            JsonConverter<decltype(elements_)>::ReadJson(reader, elements_);
            break;
        case JsonToken::StartObject:
            JsonConverter<decltype(members_)>::ReadJson(reader, members_);
            break;
        default:
            // The reader's view lasts until its next call, so it is copied. A number keeps its
            // spelling: 1.50 stays "1.50".
            text_ = reader.readText();
    }
}

void JsonValue::WriteJson(JsonWriter& writer) const {
    switch (token_) {
        case JsonToken::Null:
            writer.null();
            break;
        case JsonToken::String:
            writer.write(text_);
            break;
        case JsonToken::StartArray:
            JsonConverter<decltype(elements_)>::WriteJson(writer, elements_);
            break;
        case JsonToken::StartObject:
            JsonConverter<decltype(members_)>::WriteJson(writer, members_);
            break;
        default:
            writer.writeLiteral(text_);
    }
}

} // namespace game
