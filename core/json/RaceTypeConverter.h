#pragma once

#include <concepts>

namespace game {

class JsonReader;
class JsonWriter;
class RaceType;

// How races stand in JSON texts: by name, no race as null.
struct RaceTypeConverter {
    template <class T>
    static constexpr bool CanConvert = std::same_as<T, RaceType>;

    static void WriteJson(JsonWriter& writer, const RaceType& value);
    static void ReadJson(JsonReader& reader, RaceType& value);
};

} // namespace game
