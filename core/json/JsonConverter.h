#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/generic/EnumUtil.h"
#include "core/json/EnumConverters.h"
#include "core/json/JsonReader.h"
#include "core/json/JsonRecord.h"
#include "core/json/JsonWriter.h"
#include "core/json/RaceTypeConverter.h"

namespace game {

// How a type stands in JSON texts. Known are numbers, truth values, texts, enumerations, races, records with
// JSON_MEMBERS, and of all these Maybe, shared_ptr, unique_ptr, vectors (List) and dictionaries by text,
// number or enumeration. A type with a form of its own has these two operations:
//
//     void ReadJson(JsonReader& reader);
//     void WriteJson(JsonWriter& writer) const;
//
// What is read replaces what was there. Null reads as absent, empty or a new record; a number, truth value or
// enumeration refuses it.
template <class T>
struct JsonConverter;

template <class T>
requires std::is_arithmetic_v<T>
struct JsonConverter<T> {
    static void ReadJson(JsonReader& reader, T& value) { reader.read(value); }
    static void WriteJson(JsonWriter& writer, T value) { writer.write(value); }
};

template <>
struct JsonConverter<std::string> {
    static void ReadJson(JsonReader& reader, std::string& value) {
        value.clear();
        if (!reader.takeNull()) value = reader.readText();
    }
    static void WriteJson(JsonWriter& writer, const std::string& value) { writer.write(value); }
};

template <class T>
requires std::is_enum_v<T>
struct JsonConverter<T> {
    using Names =
        std::conditional_t<ItemTypeConverter::CanConvert<T>, ItemTypeConverter, StringEnumConverter>;

    static void ReadJson(JsonReader& reader, T& value) {
        value = EnumUtil<T>::Convert(Names::ReadJson(reader, EnumUtil<T>::table()));
    }
    static void WriteJson(JsonWriter& writer, T value) {
        Names::WriteJson(writer, static_cast<int32_t>(value), EnumUtil<T>::table());
    }
};

template <>
struct JsonConverter<RaceType> : RaceTypeConverter {};

template <class T>
requires requires(T& value, JsonReader& reader) {
    value.ReadJson(reader);
}
struct JsonConverter<T> {
    static void ReadJson(JsonReader& reader, T& value) { value.ReadJson(reader); }
    static void WriteJson(JsonWriter& writer, const T& value) { value.WriteJson(writer); }
};

template <HasJsonMembers T>
struct JsonConverter<T> {
    static void ReadJson(JsonReader& reader, T& value) {
        if (!reader.takeNull()) JsonRecord::of(value).read(reader, &value);
    }
    static void WriteJson(JsonWriter& writer, const T& value) { JsonRecord::of(value).write(writer, &value); }
};

template <class T>
struct JsonConverter<Maybe<T>> {
    static void ReadJson(JsonReader& reader, Maybe<T>& value) {
        value.reset();
        if (!reader.takeNull()) JsonConverter<T>::ReadJson(reader, value.edit());
    }
    static void WriteJson(JsonWriter& writer, const Maybe<T>& value) {
        if (value.absent()) return writer.null();
        writer.keepMember();
        JsonConverter<T>::WriteJson(writer, value.get());
    }
};

template <class Pointer>
requires std::same_as<Pointer, std::shared_ptr<typename Pointer::element_type>> ||
    std::same_as<Pointer, std::unique_ptr<typename Pointer::element_type>>
struct JsonConverter<Pointer> {
    using T = typename Pointer::element_type;

    static void ReadJson(JsonReader& reader, Pointer& value) {
        value.reset();
        if (reader.takeNull()) return;
        if constexpr (std::same_as<Pointer, std::shared_ptr<T>>) {
            value = std::make_shared<T>();
        } else {
            value = std::make_unique<T>();
        }
        JsonConverter<T>::ReadJson(reader, *value);
    }
    static void WriteJson(JsonWriter& writer, const Pointer& value) {
        value ? JsonConverter<T>::WriteJson(writer, *value) : writer.null();
    }
};

template <class T>
struct JsonConverter<std::vector<T>> {
    static void ReadJson(JsonReader& reader, std::vector<T>& value) {
        value.clear();
        if (reader.takeNull()) return;
        for (reader.openArray(); reader.nextElement();) {
            if constexpr (std::same_as<T, bool>) {
                bool element = false;
                reader.read(element);
                value.push_back(element);
            } else {
                JsonConverter<T>::ReadJson(reader, value.emplace_back());
            }
        }
    }
    static void WriteJson(JsonWriter& writer, const std::vector<T>& value) {
        writer.openArray();
        for (const auto& element : value) JsonConverter<T>::WriteJson(writer, element);
        writer.closeArray();
    }
};

namespace JsonSerialize {

// The text under which a value is the key of a JSON object: an enumeration's number, a text itself, the text
// form of anything else.
template <class Key>
std::string toSerializeKey(const Key& key) {
    if constexpr (std::is_enum_v<Key>) {
        static_assert(std::same_as<std::underlying_type_t<Key>, int32_t>);
        return toText(static_cast<int32_t>(key));
    } else if constexpr (std::is_arithmetic_v<Key>) {
        return toText(key);
    } else if constexpr (std::convertible_to<const Key&, std::string_view>) {
        return std::string(std::string_view(key));
    } else {
        return key.ToString();
    }
}

} // namespace JsonSerialize

template <class Map>
requires requires {
    typename Map::mapped_type;
}
struct JsonConverter<Map> {
    using Key = typename Map::key_type;
    using Value = typename Map::mapped_type;

    static void ReadJson(JsonReader& reader, Map& value) {
        value.clear();
        if (reader.takeNull()) return;
        for (reader.openObject(); reader.nextKey();) {
            Key key{};
            JsonConverter<Key>::ReadJson(reader, key);
            reader.endKey();
            JsonConverter<Value>::ReadJson(reader, value[key]);
        }
    }
    static void WriteJson(JsonWriter& writer, const Map& value) {
        writer.openObject();
        for (const auto& [key, element] : value) {
            writer.key(JsonSerialize::toSerializeKey(key));
            JsonConverter<Value>::WriteJson(writer, element);
        }
        writer.closeObject();
    }
};

} // namespace game
