#include "messages/base/NetMsgBase.h"

#include <gtest/gtest.h>

#include "messages/login/Ping.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

TEST(NetMsgBase, WritesWhatAllRequestsAndRepliesHaveFirst) {
    NetMsg::Ping ping;
    ping.deviceId = "ab";
    ping.authKey = 5;
    ping.packetIdx = 1;
    ping.sendTime = 7;
    EXPECT_EQ(bytesOf(ping), "55 02 61 62 05 01 07 00");

    NetMsg::Ping::Result result(&ping);
    result.points = {PointElem(RewardType::Gold, -3)};
    result.sendTime = ping.sendTime;
    EXPECT_EQ(bytesOf(result), "B6 01 01 01 0A FD 07");

    EXPECT_EQ(NetMsg::Ping::Result(nullptr).reqPacketIdx, -1);
}

} // namespace
} // namespace game
