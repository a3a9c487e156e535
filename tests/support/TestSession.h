#pragma once

#include "sync/INetMsgSession.h"

namespace game {

// A client's connection as a server sees it.
struct TestSession : INetMsgSession {
    explicit TestSession(uint32_t index, bool authd = true) : index(index), authd(authd) {}
    uint32_t sessionIdx() const override { return index; }
    bool isAuthd() const override { return authd; }

    uint32_t index;
    bool authd;
};

} // namespace game
