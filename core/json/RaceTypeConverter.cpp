/*
 * Writes a race as its type text, or as null when that is empty, and reads it back from a string
 * or null.
 */
#include "core/json/RaceTypeConverter.h"

#include "core/generic/EnumUtil.h"
#include "core/json/JsonReader.h"
#include "core/json/JsonWriter.h"
#include "core/values/RaceType.h"

namespace game {

void RaceTypeConverter::WriteJson(JsonWriter& writer, const RaceType& value) {
    value.rtype().empty() ? writer.null() : writer.write(value.rtype());
}

void RaceTypeConverter::ReadJson(JsonReader& reader, RaceType& value) {
    // Reset first, so that null leaves a default race and not the value from before.
    value = RaceType();
    if (reader.takeNull()) return;
    const JsonToken token = reader.token();
    if (token != JsonToken::String) {
        reader.fail("Unexpected token " + EnumUtil<JsonToken>::ToString(token) + " when parsing enum.");
    }
    value = RaceType(std::string(reader.readText()));
}

} // namespace game
