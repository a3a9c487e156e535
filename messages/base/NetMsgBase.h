#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "sync/ISynchronizer.h"

namespace game {

class INetMsgSession;

// A request to a server. The reply to a request X is its nested class X::Result.
class NetMsgBase : public ISyncObjectNullable {
public:
    // Of the client's device, of its login on this connection, and the running number of the request there:
    // the sender fills them in last.
    Text deviceId;
    int32_t authKey = 0;
    int32_t packetIdx = 0;

    INetMsgSession* session = nullptr; // the connection on which it arrived; only servers set it

    void sync(ISynchronizer& s) override;

    // True for signing in, choosing a character and keeping the connection.
    virtual bool IsLobbyMsg() const { return false; }
    // Visits the request's own fields. One without fields leaves it out.
    virtual void doSync(ISynchronizer&) {}
};

} // namespace game
