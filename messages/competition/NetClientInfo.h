#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/competition/IClientInfo.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game::NetMsg::Competition {

// A member whose connection is on another game server. It travels inside other messages, with all that a
// request begins with.
class NetClientInfo : public NetMsgBase, public IClientInfo {
public:
    std::shared_ptr<AvatarGuildSchema> avt;

    NetClientInfo() { name = ""; }
    NetClientInfo(uint64_t teamId, Text name, RaceType raceType, uint64_t guildId,
                  std::shared_ptr<AvatarGuildSchema> avt);
    NetClientInfo(const IClientInfo& client, std::shared_ptr<AvatarGuildSchema> avt)
        : NetClientInfo(client.teamId, client.name, client.raceType, client.guildId, std::move(avt)) {}

    // The server of the connection does both.
    void Send(const NetMsgResult&) override {}
    void LeaveRoom() override {}

    void doSync(ISynchronizer& s) override;
};

} // namespace game::NetMsg::Competition
