#pragma once

#include "core/containers/Maybe.h"
#include "core/values/RaceType.h"

namespace game {

class NetMsgResult;

namespace NetMsg::Competition {

// A member of a match room as the room's server sees it: a player who is connected there, or a NetClientInfo.
class IClientInfo {
public:
    uint64_t teamId = 0;
    Text name;
    RaceType raceType;
    uint64_t guildId = 0;

    virtual ~IClientInfo() = default;
    virtual void Send(const NetMsgResult& result) = 0;
    virtual void LeaveRoom() = 0;
};

} // namespace NetMsg::Competition

} // namespace game
