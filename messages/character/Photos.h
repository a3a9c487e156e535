#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Pictures of characters and guilds. The client uploads one under the id that RegisterPhoto gives.

class RegisterPhoto : public NetMsgBase {
public:
    class Result;

    Text stage; // the name of the client's BuildStage

    void doSync(ISynchronizer& s) override { s.sync("stage", stage); }
};

class RegisterPhoto::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t uid = 0;

    void doSync(ISynchronizer& s) override { s.sync("key", uid); }
};

// Chooses the character's picture.
class SetPhoto : public NetMsgBase {
public:
    class Notify;
    using Result = Notify;

    uint64_t photoUid = 0;

    void doSync(ISynchronizer& s) override { s.sync("photoUid", photoUid); }
};

// The reply, which others get too.
class SetPhoto::Notify : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t teamId = 0;
    uint64_t photoUid = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("photoUid", photoUid);
    }
};

// The client does not use it.
class GetPhoto : public NetMsgBase {
public:
    class Result;

    uint64_t photoId = 0;

    void doSync(ISynchronizer& s) override { s.sync("photoId", photoId); }
};

class GetPhoto::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<uint8_t> buf;

    void doSync(ISynchronizer& s) override { s.syncbytes("buf", buf); }
};

} // namespace game::NetMsg
