#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/json/JsonConverter.h"
#include "core/json/JsonException.h"

namespace game {

// Turns objects into JSON texts and back. JsonConverter.h says which types may take part.
namespace JsonSerialize {

namespace internal {
void read(std::string_view json, const JsonOperations& operations, void* target);
void logFailure(std::string_view json, std::string_view source, const JsonException& e);
void logReplyFailure(std::string_view json, std::string_view address, const JsonException& e);
} // namespace internal

// See JsonStyle for the three switches.
template <class T>
std::string serializeToJson(const T& obj, bool beautify = false, bool ignoreNull = false,
                            bool ignoreDefault = false) {
    JsonWriter writer({beautify, ignoreNull, ignoreDefault});
    JsonConverter<T>::WriteJson(writer, obj);
    return writer.text();
}

// A new object. Members that the text lacks are as the constructor made them; members that it gives replace
// what the constructor put there. None for the text "null". Throws JsonException.
template <class T>
std::unique_ptr<T> parseJson(std::string_view json) {
    std::unique_ptr<T> object;
    internal::read(json, jsonOperations<std::unique_ptr<T>>, &object);
    return object;
}

// The same, but none also for a text that cannot be read. Unless logException is off, the text and the error
// are logged, with the name of the text's source when it has one.
template <class T>
std::unique_ptr<T> deserializeFromJson(std::string_view json, bool logException = true,
                                       std::string_view source = {}) {
    try {
        return parseJson<T>(json);
    } catch (const JsonException& e) {
        if (logException) internal::logFailure(json, source, e);
        return nullptr;
    }
}

// For replies that may hold a secret: a failure is logged by the address, the length and the error, never by
// anything that the reply says.
template <class T>
std::unique_ptr<T> deserializeReply(std::string_view json, std::string_view address) {
    try {
        return parseJson<T>(json);
    } catch (const JsonException& e) {
        internal::logReplyFailure(json, address, e);
        return nullptr;
    }
}

// An array. Empty for a text that cannot be read, which is logged.
template <class T>
std::vector<T> deserializeListFromJson(std::string_view json) {
    const auto list = deserializeFromJson<std::vector<T>>(json);
    return list ? std::move(*list) : std::vector<T>();
}

// The text without members that are absent or 0. But a new object may have something else there, which it
// would then read back: such a one is written whole.
template <class T>
std::string serializeBriefly(const T& obj, bool beautify = false) {
    std::string brief = serializeToJson(obj, beautify, true, true);
    std::string whole = serializeToJson(obj, beautify);
    return serializeToJson(*parseJson<T>(brief), beautify) == whole ? brief : whole;
}

} // namespace JsonSerialize

} // namespace game
