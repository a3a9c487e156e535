#pragma once

#include "client/net/GameClient.h"
#include "server/LoopbackServer.h"
#include "tests/support/TestClient.h"

namespace game {

// A signed-in player whose requests reach a server.
class ServedClient : public TestClient {
public:
    LoopbackServer server;
    GameClient& client = GameClient::CreateTestGameClient();

    ServedClient() {
        client.Connect(false, server.address());
        EXPECT_TRUE(soon([this] { return client.IsConnected(false) && server.connections() == 1; }));
        frames(1);
    }

    // The only requests of that class so far, once there are so many.
    template <class Message>
    std::vector<const Message*> asked(std::size_t count) {
        EXPECT_TRUE(soon([&] { return server.all<Message>().size() >= count; }));
        return server.all<Message>();
    }
    // What the server sends has been heard.
    void tell(const NetMsgResult& message) { client.OnMsg(message); }
};

} // namespace game
