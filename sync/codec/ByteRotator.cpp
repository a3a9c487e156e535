#include "sync/codec/ByteRotator.h"

#include <bit>
#include <bitset>

namespace game::ByteRotator {

uint8_t RotateLeft(uint8_t value, int32_t count) {
    return std::rotl(value, count);
}

uint8_t RotateRight(uint8_t value, int32_t count) {
    return std::rotr(value, count);
}

uint8_t GetBit(uint8_t b, int32_t bitNumber) {
    return b >> (bitNumber & 7) & 1;
}

void Print(uint8_t b, const std::function<void(std::string_view)>& doPrint) {
    doPrint(std::bitset<8>(b).to_string());
}

} // namespace game::ByteRotator
