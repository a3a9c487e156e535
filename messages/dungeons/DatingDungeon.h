#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/dungeons/DungeonResult.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game::NetMsg {

// The dungeon for two. An invitation is known by its invitationId.

// Asks for characters that would make a partner.
class DatingRequestRecommends : public NetMsgBase {
public:
    class Result;
};

class DatingRequestRecommends::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<AvatarGuildSchema>> recommends;

    void doSync(ISynchronizer& s) override { s.sync("recommends", recommends); }
};

class DatingInvite : public NetMsgBase {
public:
    class Notify;

    uint64_t targetId = 0; // the team id of the character to invite

    void doSync(ISynchronizer& s) override { s.sync("targetId", targetId); }
};

// To the invited character.
class DatingInvite::Notify : public NetMsgResult {
public:
    uint64_t invitationId = 0;
    std::shared_ptr<AvatarGuildSchema> invitor;

    void doSync(ISynchronizer& s) override {
        s.sync("invitationId", invitationId);
        s.sync("invitor", invitor);
    }
};

// Answers an invitation, with a no too.
class DatingAccept : public NetMsgBase {
public:
    class Notify;

    uint64_t invitationId = 0;
    bool accept = false;

    void doSync(ISynchronizer& s) override {
        s.sync("invitationId", invitationId);
        s.sync("accept", accept);
    }
};

// To the character who invited.
class DatingAccept::Notify : public NetMsgResult {
public:
    std::shared_ptr<AvatarGuildSchema> target; // who answers
    bool accept = false;

    void doSync(ISynchronizer& s) override {
        s.sync("target", target);
        s.sync("accept", accept);
    }
};

class DatingDungeon_Result : public DungeonResult {};

} // namespace game::NetMsg
