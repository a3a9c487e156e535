#pragma once

#include <gtest/gtest.h>

#include <string>

#include "client/net/GameClient.h"
#include "messages/login/Auth.h"
#include "server/GameServer.h"
#include "sync/packets/SerializerHelper.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestGame.h"

namespace game {

// A program that has connected to the server, and has not signed in.
inline GameClient& connectTo(const TestGame& game) {
    GameClient& client = GameClient::CreateTestGameClient();
    client.Connect(false, game.server.wire.address());
    EXPECT_TRUE(TestEngine::soon([&] { return client.IsConnected(false); }));
    return client;
}

// By what it signs in with that account.
inline NetMsg::Auth authOf(uint64_t account) {
    NetMsg::Auth auth;
    auth.userNid = account;
    auth.packetver = std::string(SerializerHelper::version);
    return auth;
}

} // namespace game
