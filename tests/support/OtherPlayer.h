#pragma once

#include <gtest/gtest.h>

#include <optional>
#include <string>

#include "client/net/GameClient.h"
#include "core/generic/Type.h"
#include "tests/support/TestGame.h"

namespace game {

class Player;

// Somebody else who plays on the same server as the player of a PlayedField, with a client and an account of
// his own, but without anything that is shown. He goes wherever he is led, and is ready whenever he is asked.
// What he hears is kept by Heard.
class OtherPlayer : public Object, public Network::IReceiveFilter {
public:
    // A higher level does not bring skills.
    OtherPlayer(TestGame& game, const std::string& name, int32_t level = 1);
    ~OtherPlayer() override;

    GameServer& server;
    GameClient& client;
    uint64_t teamId = 0;
    Player& there() const; // as the server has him

    // The reply. Without one the test fails.
    template <class Message>
    typename Message::Result ask(const Message& request) {
        std::optional<typename Message::Result> reply;
        client.Request(
            std::make_shared<Message>(request), &typeid(typename Message::Result),
            [&](const NetMsgResult& result) {
                reply = static_cast<const typename Message::Result&>(result);
            });
        EXPECT_TRUE(soon([&] { return reply.has_value(); })) << Type::named(typeid(Message)).name;
        return reply.value_or(typename Message::Result());
    }
    template <class Message>
    void tell(const Message& request) {
        client.Request(std::make_shared<Message>(request));
    }

    void OnMsg(const NetMsgResult& message) override;

private:
    static bool soon(const std::function<bool()>& condition);
};

// Keeps the messages of one class that a client hears.
template <class Message>
class Heard : public Object, public Network::IReceiveFilter {
public:
    explicit Heard(GameClient& client) : client_(client) { client_.addReceiveFilter(this); }
    ~Heard() override { client_.removeReceiveFilter(this); }
    void OnMsg(const NetMsgResult& message) override {
        if (const auto* const heard = dynamic_cast<const Message*>(&message)) all.push_back(*heard);
    }
    std::vector<Message> all;

private:
    GameClient& client_;
};

} // namespace game
