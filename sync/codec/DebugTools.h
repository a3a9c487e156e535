#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/generic/Enum.h"
#include "core/text/Format.h"

namespace game {

struct MemoryStream;

// What the codecs log, and their bytes as texts.
namespace DebugTools {

GAME_ENUM(LogType, Normal = 0, Warning = 1, Error = 2)

// Logs a text that is complete, behind the prefix of its type: "[ERROR] ...".
void LogText(LogType type, std::string_view text);

// The same for a format ("{0}") and its values.
template <class... Args>
void Log(LogType type, std::string_view format, const Args&... args) {
    LogText(type, game::format(format, args...));
}
template <class... Args>
void Log(std::string_view format, const Args&... args) {
    Log(LogType::Normal, format, args...);
}
template <class... Args>
void LogWarning(std::string_view format, const Args&... args) {
    Log(LogType::Warning, format, args...);
}
template <class... Args>
void LogError(std::string_view format, const Args&... args) {
    Log(LogType::Error, format, args...);
}

// One line with the stream's sizes and its first `maxSize` bytes. Never throws: a failure's message stands
// in place of the line.
std::string Dump(const MemoryStream& stream, int32_t maxSize);

std::string ToCHexString(std::span<const uint8_t> bytes); // "0AFF"
std::string ToHHexString(std::span<const uint8_t> bytes); // "0A-FF"
// Reads "0AFF". Throws FormatException for anything but pairs of hexadecimal digits.
std::vector<uint8_t> ToByteArray(std::string_view hex);

} // namespace DebugTools
} // namespace game
