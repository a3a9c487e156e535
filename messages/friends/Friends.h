/*
 * Carries changes to a player's friend list and block list. Adding and removing friends are
 * requests without a Result of their own, and such changes are told in separate notifies. Changing
 * a friend's type and blocking or unblocking somebody do have a nested Result. Requests name the
 * other player by id, while an added or changed friend comes as a whole FriendInfo.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/friends/FriendInfo.h"
#include "records/social/FriendType.h"

namespace game::NetMsg {

// Friends are named by their team ids.

// Asks somebody to be a friend. The answer comes as a FriendListAddNotify.
class FriendListAddRequest : public NetMsgBase {
public:
    uint64_t friendId = 0;

    void doSync(ISynchronizer& s) override { s.sync("friendId", friendId); }
};

// Ends a friendship, or the request for one.
class FriendListRemoveRequest : public NetMsgBase {
public:
    uint64_t friendId = 0;

    void doSync(ISynchronizer& s) override { s.sync("friendId", friendId); }
};

class FriendListAddNotify : public NetMsgResult {
public:
    std::shared_ptr<FriendInfo> friend_;

    // The key is "friend", which is a C++ keyword, so the member itself needs the trailing
    // underscore.
    void doSync(ISynchronizer& s) override { s.sync("friend", friend_); }
};

class FriendListRemoveNotify : public NetMsgResult {
public:
    uint64_t friendId = 0;
    FriendType type = FriendType::None;                // what he was
    FriendEventType eventType = FriendEventType::None; // who ended it

    void doSync(ISynchronizer& s) override {
        s.sync("friendId", friendId);
        // Enums go through syncenum, plain numbers through sync.
        s.syncenum("type", type);
        s.syncenum("eventType", eventType);
    }
};

// The client does not send it.
class FriendListChangeType : public NetMsgBase {
public:
    // Only declared here and defined below the class, so nothing in this body may need the
    // complete type.
    class Result;

    uint64_t friendId = 0;
    FriendType type = FriendType::None;

    void doSync(ISynchronizer& s) override {
        s.sync("friendId", friendId);
        s.syncenum("type", type);
    }
};

class FriendListChangeType::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<FriendInfo> friend_;

    void doSync(ISynchronizer& s) override { s.sync("friend", friend_); }
};

class BlockUserAdd : public NetMsgBase {
public:
    class Result;

    uint64_t teamId = 0;
    // The Result carries only a team id, so whoever needs the name after the answer has to keep it
    // from the request.
    Text teamName;

    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("teamName", teamName);
    }
};

class BlockUserAdd::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override { s.sync("teamId", teamId); }
};

class BlockUserRemove : public NetMsgBase {
public:
    class Result;

    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override { s.sync("teamId", teamId); }
};

class BlockUserRemove::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override { s.sync("teamId", teamId); }
};

} // namespace game::NetMsg
