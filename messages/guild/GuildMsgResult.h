#pragma once

#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// What concerns one guild: the reply to the member who asked, and the same class for all other members who
// are online. A class with fields of its own calls this doSync first.
class GuildMsgResult : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t guildId = 0;

    void doSync(ISynchronizer& s) override { s.sync("guildId", guildId); }
};

} // namespace game::NetMsg
