/*
 * Sends a Ping through its serializer and back: whole, as null, and cut short.
 */
#include "sync/registry/Serializer.h"

#include <gtest/gtest.h>

#include "messages/login/Ping.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

TEST(Serializer, ReadsBackWhatItWroteAndLogsWhatItCannotRead) {
    const auto ping = std::make_shared<NetMsg::Ping>();
    // Too large for 32 bits, so a narrower encoding would lose part of it.
    ping->sendTime = 1'000'000'000'000;
    std::vector<uint8_t> bytes = Serializer<NetMsg::Ping>::serialize(ping);
    EXPECT_EQ(Serializer<NetMsg::Ping>::deserialize(bytes)->sendTime, ping->sendTime);
    EXPECT_EQ(Serializer<NetMsg::Ping>::deserialize(Serializer<NetMsg::Ping>::serialize(nullptr)), nullptr);

    const LogCapture log;
    // Without its last byte the message must give null, not a half-filled Ping.
    bytes.pop_back();
    EXPECT_EQ(Serializer<NetMsg::Ping>::deserialize(bytes), nullptr);
    EXPECT_EQ(log.lines().size(), 2);
}

} // namespace
} // namespace game
