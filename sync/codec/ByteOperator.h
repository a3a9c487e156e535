#pragma once

#include <cstdint>
#include <span>

// Numbers in the first bytes of an array, least significant byte first. An array that is too short throws.
namespace game::ByteOperator {

void ToBytes(std::span<uint8_t> bytes, uint32_t value);
void ToBytes(std::span<uint8_t> bytes, uint16_t value);
uint32_t ToUINT(std::span<const uint8_t> bytes);
uint16_t ToUSHORT(std::span<const uint8_t> bytes);

} // namespace game::ByteOperator
