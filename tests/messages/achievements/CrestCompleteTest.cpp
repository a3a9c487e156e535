/*
 * Checks how a list of flags is packed eight to a byte and unpacked again for a given count.
 */
#include "messages/achievements/CrestComplete.h"

#include <gmock/gmock.h>

namespace game::NetMsg {
namespace {

using testing::ElementsAre;

TEST(CrestComplete, PacksItsFlagsIntoBits) {
    std::vector<bool> flags(25);
    flags[0] = flags[9] = flags[24] = true;
    const auto bytes = CrestComplete::CompressBoolArray(flags);
    // The lowest bit comes first: flag 9 is bit 1 of byte 1, which gives 2.
    EXPECT_THAT(bytes, ElementsAre(1, 2, 0, 1));
    EXPECT_EQ(CrestComplete::DecompressBytes(bytes, 25), flags);
    EXPECT_THROW(CrestComplete::DecompressBytes(bytes, 33), ArgumentException); // a client sent too few
    EXPECT_THROW(CrestComplete::DecompressBytes(bytes, -1), ArgumentException);
}

} // namespace
} // namespace game::NetMsg
