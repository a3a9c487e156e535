#pragma once

#include <gtest/gtest.h>

#include <optional>
#include <string>

#include "client/net/GameClient.h"
#include "core/generic/Type.h"
#include "tests/support/PlayedField.h"

namespace game {

class Player;

// Somebody else with a client of his own, beside the player whose windows a test shows. He goes wherever the
// server sends him, and is ready for each battle. What he hears is kept by Heard:
//
//     PlayedBattle play;
//     OtherPlayer mira(play, "Mira", "DarkWizard");
//     const Heard<DungeonRoomInvite::Notify> invited(mira.client);
//     mira.ask(ArenaQueue_Enqueue());
class OtherPlayer : public Object, public Network::IReceiveFilter {
public:
    // A higher level does not bring skills.
    OtherPlayer(PlayedField& beside, const std::string& name, const char* race = "Crusader",
                int32_t level = 10);
    ~OtherPlayer() override;

    GameServer& server;
    GameClient& client;
    uint64_t teamId = 0;
    std::string fieldId; // where the server has put him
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
