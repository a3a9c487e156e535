/*
 * Bytes must survive encoding and decoding, and other spellings must give nullopt.
 */
#include "core/text/Base64.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(Base64, ReadsOnlyWhatItWrites) {
    using Bytes = std::vector<uint8_t>;
    for (const Bytes& bytes : {Bytes{}, Bytes{0}, Bytes{0, 255}, Bytes{1, 2, 3}, Bytes{1, 2, 3, 4}}) {
        EXPECT_EQ(fromBase64(toBase64(bytes)), bytes);
    }
    // "AQJ=" differs from the valid "AQI=" only in bits that belong to no byte.
    for (const char* text : {"AQI", " AQID", "AQID\n", "AQ=D", "====", "=", "AQJ=", "AQ!D"}) {
        EXPECT_EQ(fromBase64(text), std::nullopt) << text;
    }
}

} // namespace
} // namespace game
