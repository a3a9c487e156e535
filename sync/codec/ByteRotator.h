#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

// The bits of one byte, bit 0 the least significant.
namespace game::ByteRotator {

// Both turn the byte's bits by 0 to 8.
uint8_t RotateLeft(uint8_t value, int32_t count);
uint8_t RotateRight(uint8_t value, int32_t count);

// 0 or 1.
uint8_t GetBit(uint8_t b, int32_t bitNumber);
// Hands the eight digits to `doPrint`, bit 7 first.
void Print(uint8_t b, const std::function<void(std::string_view)>& doPrint);

} // namespace game::ByteRotator
