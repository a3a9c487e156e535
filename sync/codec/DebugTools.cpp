#include "sync/codec/DebugTools.h"

#include <algorithm>
#include <charconv>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "sync/codec/MemoryStream.h"

namespace game::DebugTools {

namespace {

std::string hexText(std::span<const uint8_t> bytes, std::string_view separator) {
    constexpr char digits[] = "0123456789ABCDEF";
    std::string text;
    for (const uint8_t byte : bytes) {
        if (!text.empty()) text += separator;
        text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    return text;
}

} // namespace

void LogText(LogType type, std::string_view text) {
    switch (type) {
        case LogType::Normal:
            return Logger::Info("[NORMAL] " + std::string(text));
        case LogType::Warning:
            return Logger::Warning("[WARNING] " + std::string(text));
        case LogType::Error:
            return Logger::Error("[ERROR] " + std::string(text));
    }
}

std::string Dump(const MemoryStream& stream, int32_t maxSize) {
    try {
        const int64_t length = static_cast<int64_t>(stream.bytes.size());
        const std::string hex = ToCHexString(byteRange(stream.bytes, 0, std::min<int64_t>(length, maxSize)));
        return format("MEMORYSTREAM: Capacity={0}, Length={1}, Position={2}, DUMP={3}",
                      stream.bytes.capacity(), length, stream.position, hex);
    } catch (const std::exception& e) {
        return e.what();
    }
}

std::string ToCHexString(std::span<const uint8_t> bytes) {
    return hexText(bytes, "");
}

std::string ToHHexString(std::span<const uint8_t> bytes) {
    return hexText(bytes, "-");
}

std::vector<uint8_t> ToByteArray(std::string_view hex) {
    std::vector<uint8_t> bytes;
    for (std::size_t x = 0; x < hex.size(); x += 2) {
        const std::string_view pair = hex.substr(x, 2);
        uint8_t byte = 0;
        const auto [end, error] = std::from_chars(pair.data(), pair.data() + pair.size(), byte, 16);
        if (pair.size() != 2 || end != pair.data() + 2 || error != std::errc()) {
            throw FormatException("Not a pair of hexadecimal digits: " + std::string(pair));
        }
        bytes.push_back(byte);
    }
    return bytes;
}

} // namespace game::DebugTools
