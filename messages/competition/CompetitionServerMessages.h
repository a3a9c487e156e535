/*
 * Carries what happens to a room from one game server to another. The three messages are
 * independent types that share no base but NetMsgBase, and each names its room by roomId. Two of
 * them bring the member along as a NetClientInfo, the last only as a teamId.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/competition/CompetitionRooms.h"
#include "messages/competition/NetClientInfo.h"

namespace game::NetMsg::Competition {

// Between game servers, for members whose connection is on another server than the room.

class G2G_CompetitionCreate : public NetMsgBase {
public:
    // The player's request is nested whole, so its title, password and guilds need no second
    // declaration here.
    std::shared_ptr<CompetitionCreate> msg;
    std::shared_ptr<NetClientInfo> client; // who creates the room
    // Needed beside msg, because CompetitionCreate has no field for a room id.
    uint64_t roomId = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("msg", msg);
        s.sync("client", client);
        s.sync("roomId", roomId);
    }
};

class G2G_CompetitionUserInfo : public NetMsgBase {
public:
    uint64_t roomId = 0;
    std::shared_ptr<NetClientInfo> netClientInfo;

    void doSync(ISynchronizer& s) override {
        s.sync("roomId", roomId);
        s.sync("netClientInfo", netClientInfo);
    }
};

class DG2G_CompetitionLeave : public NetMsgBase {
public:
    uint64_t roomId = 0;
    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("roomId", roomId);
        s.sync("teamId", teamId);
    }
};

} // namespace game::NetMsg::Competition
