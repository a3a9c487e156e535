#pragma once

#include "data/characters/ChaoGrade.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game::NetMsg {

// The server sends the Result of a chat message to all who read it, the sender among them. emotion is the
// emote that goes with the text.

// What a line of chat belongs to. It does not travel.
GAME_ENUM(ChatLinkType, Normal, Guild, Party)

// Whom a public message reaches from now on.
class ChatChannelNotify : public NetMsgResult {
public:
    uint64_t battleStateId = 0;
    Text fieldId;

    void doSync(ISynchronizer& s) override {
        s.sync("battleStateId", battleStateId);
        s.sync("fieldId", fieldId);
    }
};

class ChatPublic : public NetMsgBase {
public:
    class Result;

    Text msg;
    Text emotion;

    void doSync(ISynchronizer& s) override {
        s.sync("msg", msg);
        s.sync("emotion", emotion);
    }
};

class ChatPublic::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t senderId = 0;
    Text senderName;
    ChaoGrade chaoGrade = ChaoGrade::None;
    Text msg;
    Text emotion;

    void doSync(ISynchronizer& s) override {
        s.sync("senderId", senderId);
        s.sync("senderName", senderName);
        s.syncenum("chaoGrade", chaoGrade);
        s.sync("msg", msg);
        s.sync("emotion", emotion);
    }
};

class ChatWorld : public NetMsgBase {
public:
    class Result;

    bool globalChat = false; // to all game servers, not only to one's own
    Text msg;
    Text emotion;

    void doSync(ISynchronizer& s) override {
        s.sync("globalChat", globalChat);
        s.sync("msg", msg);
        s.sync("emotion", emotion);
    }
};

class ChatWorld::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    bool globalChat = false;
    std::shared_ptr<AvatarGuildSchema> avt; // the sender
    Text msg;
    Text emotion;
    int32_t worldIdx = 0; // his game server, by index

    void doSync(ISynchronizer& s) override {
        s.sync("globalChat", globalChat);
        s.sync("avt", avt);
        s.sync("msg", msg);
        s.sync("emotion", emotion);
        s.sync("worldIdx", worldIdx);
    }
};

class ChatWhisper : public NetMsgBase {
public:
    class Result;

    uint64_t receiver = 0; // a character
    Text msg;
    Text emotion;

    void doSync(ISynchronizer& s) override {
        s.sync("receiver", receiver);
        s.sync("msg", msg);
        s.sync("emotion", emotion);
    }
};

class ChatWhisper::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t senderId = 0; // 0 for the reader himself
    Text senderName;
    ChaoGrade chaoGrade = ChaoGrade::None;
    uint64_t receiver = 0;
    Text msg;
    Text emotion;
    uint32_t sendTime = 0;    // USec
    bool isSystemMsg = false; // the server has written it

    void doSync(ISynchronizer& s) override {
        s.sync("senderId", senderId);
        s.sync("senderName", senderName);
        s.syncenum("chaoGrade", chaoGrade);
        s.sync("receiver", receiver);
        s.sync("msg", msg);
        s.sync("emotion", emotion);
        s.sync("sendTime", sendTime);
        s.sync("isSystemMsg", isSystemMsg);
    }
};

// The client does not use it.
class LobbyAnimation : public NetMsgBase {
public:
    class Result;

    Text ani;

    void doSync(ISynchronizer& s) override { s.sync("ani", ani); }
};

class LobbyAnimation::Result : public NetMsgResult {
public:
    uint64_t userId = 0;
    Text ani;

    void doSync(ISynchronizer& s) override {
        s.sync("userId", userId);
        s.sync("ani", ani);
    }
};

// The player has seen what he drew in the store: now all may hear of it.
class GachaSystemMsgNotify : public NetMsgBase {
public:
    uint64_t itemUid = 0; // of the item, pet or vehicle

    void doSync(ISynchronizer& s) override { s.sync("itemUid", itemUid); }
};

} // namespace game::NetMsg
