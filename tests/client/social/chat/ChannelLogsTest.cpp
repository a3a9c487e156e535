#include "client/social/chat/ChannelLogs.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// One member may write all night, and the others leave the game running.
TEST(ChannelLogs, HaveWhatTheGuildHasSaidLately) {
    ChannelLogs logs;
    logs.open(ChatType::Guild);
    ChatLog line;
    line.type = ChatType::Guild;
    for (line.receiveTime = 1; line.receiveTime <= 1500; ++line.receiveTime)
        logs.file(std::make_shared<ChatLog>(line));
    const ChannelLogs::Logs& said = logs.of(ChatType::Guild);
    EXPECT_EQ(said.size(), 1000u);
    EXPECT_EQ(said.back()->receiveTime, 1500u);
}

} // namespace
} // namespace game
