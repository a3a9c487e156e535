#pragma once

#include <cstdint>

namespace game {

class EnumTable;
class JsonReader;
class JsonWriter;

// How enumerations stand in JSON texts: written by name, or by number when a value has none; read by name in
// any case or by number.
struct StringEnumConverter {
    static void WriteJson(JsonWriter& writer, int32_t value, const EnumTable& names);
    static int32_t ReadJson(JsonReader& reader, const EnumTable& names);
};

// The same for item types, whose names are data: a name that is none of them reads as 0, no item type.
struct ItemTypeConverter {
    template <class T>
    static constexpr bool CanConvert = requires {
        enumTable(T{});
    };

    static void WriteJson(JsonWriter& writer, int32_t value, const EnumTable& names);
    static int32_t ReadJson(JsonReader& reader, const EnumTable& names);
};

} // namespace game
