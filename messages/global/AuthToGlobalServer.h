#pragma once

#include "core/text/LanguageType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Signs a character in to the server of the content that several game servers share.
class AuthToGlobalServer : public NetMsgBase {
public:
    class Result;

    uint64_t teamId = 0;
    int32_t localeType = 0; // the ServerLocaleType and ServerIdx of the character's game server
    int32_t serverIdx = 0;
    Text clientver;
    Text packetver; // SerializerHelper::version
    Text datahash;  // of the data tables
    LanguageType languageType = LanguageType::None;

    bool IsLobbyMsg() const override { return true; }
    bool isBeforeLogin() const override { return true; }
    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("localeType", localeType);
        s.sync("serverIdx", serverIdx);
        s.sync("clientver", clientver);
        s.sync("packetver", packetver);
        s.sync("datahash", datahash);
        s.syncenum("languageType", languageType);
    }
};

class AuthToGlobalServer::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    Text errmsg;

    void doSync(ISynchronizer& s) override { s.sync("errmsg", errmsg); }
};

} // namespace game::NetMsg
