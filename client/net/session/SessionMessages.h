#pragma once

#include "client/net/Network.h"

namespace game {

// Brings what the game server says about the character to the session: a part of its object.
class SessionMessages : public Component, public Network::IReceiveFilter {
public:
    void onStart() override;
    void OnMsg(const NetMsgResult& message) override;
};

} // namespace game
