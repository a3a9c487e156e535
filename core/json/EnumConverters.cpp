#include "core/json/EnumConverters.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "core/json/JsonReader.h"
#include "core/json/JsonWriter.h"
#include "core/text/TextUtil.h"

namespace game {

namespace {

using ParseName = bool (*)(const EnumTable& names, std::string_view text, int32_t& value);

int32_t read(JsonReader& reader, const EnumTable& names, ParseName parseName) {
    const JsonToken token = reader.token();
    if (token == JsonToken::Null) reader.fail("Cannot convert null value to " + names.type() + ".");
    if (token != JsonToken::String && token != JsonToken::Integer) {
        reader.fail("Unexpected token " + EnumUtil<JsonToken>::ToString(token) + " when parsing enum.");
    }
    const std::string_view text = reader.readText();
    int32_t value = 0;
    int64_t number = 0;
    if (token == JsonToken::String && parseName(names, text, value)) return value;
    if (token == JsonToken::Integer && tryParse(text, number)) return static_cast<int32_t>(number);
    reader.fail("Error converting value {0} to type '" + names.type() + "'.", text);
}

bool parseItemType(const EnumTable& names, std::string_view text, int32_t& value) {
    value = names.parse(text, true);
    return true;
}

bool parseAnyName(const EnumTable& names, std::string_view text, int32_t& value) {
    if (!names.large()) return names.tryParse(text, true, value);
    if (tryParse(text, value)) return true;
    value = names.parse(text, true); // 0 also for an unknown name
    return value != 0 || std::any_of(names.members().begin(), names.members().end(), [&](const auto& member) {
               return member.value == 0 && equalsIgnoreCase(member.name, text);
           });
}

} // namespace

void StringEnumConverter::WriteJson(JsonWriter& writer, int32_t value, const EnumTable& names) {
    names.isValid(value) ? writer.writeName(names.name(value), value == 0) : writer.write(value);
}

int32_t StringEnumConverter::ReadJson(JsonReader& reader, const EnumTable& names) {
    return read(reader, names, parseAnyName);
}

void ItemTypeConverter::WriteJson(JsonWriter& writer, int32_t value, const EnumTable& names) {
    StringEnumConverter::WriteJson(writer, value, names);
}

int32_t ItemTypeConverter::ReadJson(JsonReader& reader, const EnumTable& names) {
    return read(reader, names, parseItemType);
}

} // namespace game
