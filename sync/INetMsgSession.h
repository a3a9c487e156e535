#pragma once

#include <cstdint>

namespace game {

class NetMsgResult;

// A server's connection to one client. Only the servers implement it.
class INetMsgSession {
public:
    virtual ~INetMsgSession() = default;
    virtual uint64_t id() const = 0;
    virtual uint32_t sessionIdx() const = 0;
    virtual bool isAuthd() const = 0; // the client has logged in
    virtual void Close() = 0;
    virtual void Send(const NetMsgResult& result) = 0;
    // The client comes to see a section of a battle's field, and no longer sees it.
    virtual void AddToSection(uint64_t toBsId, int32_t toIx, int32_t toIy) = 0;
    virtual void LeaveSection(uint64_t fromBsId, int32_t fromIx, int32_t fromIy) = 0;
};

} // namespace game
