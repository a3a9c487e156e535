#pragma once

#include "core/settings/Platform.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/family/FamilyMemberInfo.h"
#include "messages/friends/FriendInfo.h"
#include "records/cash/UserPurchaseInfo.h"
#include "records/events/EventUserInfo.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game::NetMsg {

// Chooses the character to play. Before the reply comes its whole state, in pieces.
class SelectTeam : public NetMsgBase {
public:
    class ResultTeamInfo;
    class Result;
    static constexpr int32_t mostFishingPoint = 5000;

    uint64_t teamId = 0;
    Platform platform = Platform::None; // the store that the client was built for
    int32_t fishingPoint = 0;           // gold that the player has fished before choosing

    bool IsLobbyMsg() const override { return true; }
    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.syncenum("platform", platform);
        s.sync("fishingPoint", fishingPoint);
    }
};

// One piece of the chosen character. All of them joined are what the sync of TeamInfo writes.
class SelectTeam::ResultTeamInfo : public NetMsgResult {
public:
    List<uint8_t> buf;

    void doSync(ISynchronizer& s) override { s.syncbytes("buf", buf); }
};

class SelectTeam::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<EventUserInfo> eventUserInfo;
    std::shared_ptr<GuildJoinStateSchema> guildJoinState;
    std::shared_ptr<UserPurchaseInfo> userPurchaseInfo;
    List<std::shared_ptr<FriendInfo>> friends;
    List<std::shared_ptr<FamilyMemberInfo>> families;

    void doSync(ISynchronizer& s) override {
        s.sync("eventUserInfo", eventUserInfo);
        s.sync("guildJoinState", guildJoinState);
        s.sync("userPurchaseInfo", userPurchaseInfo);
        s.sync("friends", friends);
        s.sync("families", families);
    }
};

} // namespace game::NetMsg
