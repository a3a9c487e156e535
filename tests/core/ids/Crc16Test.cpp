/*
 * Checks a CRC-16 that is fed in chained calls, where texts go in as UTF-8 and numbers as their
 * bytes, lowest first.
 */
#include "core/ids/Crc16.h"

#include <gtest/gtest.h>

#include <vector>

namespace game {
namespace {

TEST(Crc16, GivesThePublishedCheckValue) {
    EXPECT_EQ(Crc16().Compute("123456789").Build(), 0xBB3D);
    EXPECT_EQ(Crc16().Compute("").Build(), 0);
}

TEST(Crc16, TakesNumbersByTheirBytes) {
    const auto ofBytes = [](const std::vector<uint8_t>& bytes) { return Crc16().Compute(bytes).Build(); };
    // In two's complement -2 is 0xFFFFFFFE, so its lowest byte FE leads.
    EXPECT_EQ(Crc16().Compute(int32_t{-2}).Build(), ofBytes({0xFE, 0xFF, 0xFF, 0xFF}));
    EXPECT_EQ(Crc16().Compute(uint64_t{0x0102}).Build(), ofBytes({2, 1, 0, 0, 0, 0, 0, 0}));
    EXPECT_EQ(Crc16().Compute(uint8_t{7}).Compute("é").Build(), ofBytes({7, 0xC3, 0xA9}));
}

} // namespace
} // namespace game
