#pragma once

#include "sync/ISynchronizer.h"

namespace game::NetMsg {

// An announcement in the client's log of system messages. It travels inside a SystemMsgNotify, for which
// SystemMsgFactory must know its class.
class SystemMsgBase : public ISyncObjectNullable {
public:
    // The name of the class.
    virtual const char* type() const = 0;
};

} // namespace game::NetMsg
