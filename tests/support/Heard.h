#pragma once

#include <vector>

#include "client/net/GameClient.h"

namespace game {

// Keeps the messages of one class that a client hears:
//
//     const Heard<DungeonRoomInvite::Notify> invited(mira.client);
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
