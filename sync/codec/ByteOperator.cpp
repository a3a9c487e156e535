#include "sync/codec/ByteOperator.h"

#include "core/generic/Exception.h"

namespace game::ByteOperator {

namespace {

void checkSize(std::size_t size, std::size_t needed) {
    if (size < needed) throw ArgumentException("The array is too short for the number.");
}

template <class T>
void write(std::span<uint8_t> bytes, T value) {
    checkSize(bytes.size(), sizeof(T));
    for (std::size_t i = 0; i < sizeof(T); ++i) bytes[i] = static_cast<uint8_t>(value >> 8 * i);
}

template <class T>
T read(std::span<const uint8_t> bytes) {
    checkSize(bytes.size(), sizeof(T));
    T value = 0;
    for (std::size_t i = 0; i < sizeof(T); ++i) value |= static_cast<T>(T{bytes[i]} << 8 * i);
    return value;
}

} // namespace

void ToBytes(std::span<uint8_t> bytes, uint32_t value) {
    write(bytes, value);
}

void ToBytes(std::span<uint8_t> bytes, uint16_t value) {
    write(bytes, value);
}

uint32_t ToUINT(std::span<const uint8_t> bytes) {
    return read<uint32_t>(bytes);
}

uint16_t ToUSHORT(std::span<const uint8_t> bytes) {
    return read<uint16_t>(bytes);
}

} // namespace game::ByteOperator
