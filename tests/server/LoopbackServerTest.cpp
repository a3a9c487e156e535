#include "server/LoopbackServer.h"

#include <gtest/gtest.h>

#include "client/net/NetMsgExtension.h"
#include "messages/login/Ping.h"
#include "messages/login/SelectTeam.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class Counter : public Object, public Network::IReceiveFilter {
public:
    std::size_t bytes = 0;
    void OnMsg(const NetMsgResult& message) override {
        const auto* const piece = dynamic_cast<const NetMsg::SelectTeam::ResultTeamInfo*>(&message);
        if (piece) bytes += piece->buf.size();
    }
};

class LoopbackServerTest : public testing::Test {
protected:
    LoopbackServerTest() {
        client.addReceiveFilter(&counter);
        client.Connect(false, server.address());
        EXPECT_TRUE(engine.soon([&] { return client.IsConnected(false) && server.connections() == 1; }));
    }

    TestEngine engine;
    LoopbackServer server;
    GameClient& client = GameClient::CreateTestGameClient();
    Counter counter;
};

TEST_F(LoopbackServerTest, LosesNothingWhenTheSocketIsFull) {
    NetMsg::SelectTeam::ResultTeamInfo piece;
    piece.buf = std::vector<uint8_t>(60000, 7);
    constexpr std::size_t count = 80; // more than the system keeps for a connection
    for (std::size_t i = 0; i < count; ++i) server.send(piece);
    engine.soon([&] { return counter.bytes == count * piece.buf.size(); });
    EXPECT_EQ(counter.bytes, count * piece.buf.size());
}

TEST_F(LoopbackServerTest, ARequestKnowsItsConnectionWhileThatLasts) {
    ASSERT_TRUE(engine.soon([&] { return !server.all<NetMsg::Ping>().empty(); }));
    const NetMsgBase& request = *server.received.back();
    ASSERT_TRUE(request.session);
    NetMsg::SelectTeam::ResultTeamInfo piece;
    piece.buf = std::vector<uint8_t>{1, 2, 3};
    request.session->Send(piece);
    EXPECT_TRUE(engine.soon([&] { return counter.bytes == 3; }));
    client.Disconnect(DisconnectType::Graceful);
    EXPECT_TRUE(engine.soon([&] { return server.connections() == 0; }));
    EXPECT_EQ(request.session, nullptr);
}

} // namespace
} // namespace game
