/*
 * Checks that key and value pairs survive a round trip, and that reading refuses repeated keys and
 * impossible counts.
 */
#include "messages/login/ServerInfo.h"

#include <gtest/gtest.h>

#include "tests/support/RecordBytes.h"

namespace game {
namespace {

using NetMsg::ServerInfo;

// Reads what says `count` and then has the key "a" twice.
void readTwoEqualKeys(int32_t count) {
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(Visit{[&](ISynchronizer& s) {
        List<PointElem> points;
        Text a = "a";
        s.sync("points", points);
        s.sync("count", count);
        // Four texts make two pairs, both "a" with the value "a".
        for (int i = 0; i < 4; ++i) s.sync("key", a);
    }});
    SynchronizerMem s(bytes);
    ServerInfo().sync(s);
}

TEST(ServerInfo, CarriesEachKeyOnce) {
    ServerInfo info;
    info.Add("timescale", "1.5");
    info.Add("b", {});
    const auto copy = roundTrip(info);
    EXPECT_EQ(copy->values.size(), 2);
    EXPECT_EQ(copy->values["timescale"], "1.5");

    // A count of 1 stops after the first pair, so the repeated key is never reached.
    EXPECT_NO_THROW(readTwoEqualKeys(1));
    EXPECT_THROW(readTwoEqualKeys(2), ArgumentException);
}

TEST(ServerInfo, RefusesCountsThatNoListHas) {
    // The different exception shows that the count is refused before the equal keys matter.
    for (const int32_t count : {-1, 30001}) EXPECT_THROW(readTwoEqualKeys(count), FormatException) << count;
}

} // namespace
} // namespace game
