/*
 * Describes the comings, goings and condition of members in a party of friends. The enter notify
 * brings a whole member, avatar and state together; after that the state notify carries just a
 * team id with the new state, and the leave notify the id alone.
 */
#pragma once

#include "messages/base/NetMsgResult.h"
#include "messages/friends/FriendPartyMemberState.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game::NetMsg {

// Nobody sends these yet.

class FriendPartyMember : public ISyncObjectNullable {
public:
    std::shared_ptr<AvatarGuildSchema> avatar;
    // Held by value, so a state is there even if nobody set it; hp, mp and flag then read 0.
    FriendPartyMemberState state;

    void sync(ISynchronizer& s) override {
        s.sync("avatar", avatar);
        s.sync("state", state);
    }
};

class FriendPartyEnterNotify : public NetMsgResult {
public:
    std::shared_ptr<FriendPartyMember> member;

    void doSync(ISynchronizer& s) override { s.sync("member", member); }
};

class FriendPartyLeaveNotify : public NetMsgResult {
public:
    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override { s.sync("teamId", teamId); }
};

class FriendPartyMemberStateNotify : public NetMsgResult {
public:
    uint64_t teamId = 0;
    FriendPartyMemberState state;

    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("state", state);
    }
};

} // namespace game::NetMsg
