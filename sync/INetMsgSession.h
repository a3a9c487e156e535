#pragma once

#include <cstdint>

namespace game {

// A server's connection to one client. Only the servers implement it.
class INetMsgSession {
public:
    virtual ~INetMsgSession() = default;
    virtual uint32_t sessionIdx() const = 0;
    virtual bool isAuthd() const = 0; // the client has logged in
};

} // namespace game
