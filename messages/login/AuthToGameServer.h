#pragma once

#include "core/text/LanguageType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/cash/PurchaseInfoSchema.h"

namespace game::NetMsg {

// Signs in to the game server that the login server named.
class AuthToGameServer : public NetMsgBase {
public:
    class Result;
    class InAppList;

    int32_t accountType = 0; // the account platform through which the player signed in
    Text accountId;          // not sent by the client
    uint64_t userNid = 0;
    int64_t otp = 0; // from the login server, for this once
    Text clientver;
    int32_t buildversion = 0;
    Text packetver; // SerializerHelper::version
    Text datahash;  // of the data tables
    LanguageType languageType = LanguageType::None;

    bool IsLobbyMsg() const override { return true; }
    bool isBeforeLogin() const override { return true; }
    void doSync(ISynchronizer& s) override {
        s.sync("accountType", accountType);
        s.sync("accountId", accountId);
        s.sync("userNid", userNid);
        s.sync("otp", otp);
        s.sync("clientver", clientver);
        s.sync("buildversion", buildversion);
        s.sync("packetver", packetver);
        s.sync("datahash", datahash);
        s.syncenum("languageType", languageType);
    }
};

// May come before the reply, also several times.
class AuthToGameServer::InAppList : public NetMsgResult {
public:
    List<std::shared_ptr<PurchaseInfoSchema>> purchaseInfos; // purchases that are not finished yet

    void doSync(ISynchronizer& s) override { s.sync("purchaseInfos", purchaseInfos); }
};

class AuthToGameServer::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t authKey = 0;             // for all further requests; 0 when the player is refused
    int32_t duplicateGameSvrIdx = 0; // the server where the player is already signed in
    Text errmsg;                     // why the player is refused
    int32_t ServerLocaleType = 0;
    int32_t ServerIdx = 0;
    uint32_t chatLock = 0; // a ban from the chat, as UserLockSchema has it
    uint32_t chatLockEndDate = 0;
    uint32_t chatLockReason = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("authKey", authKey);
        s.sync("duplicateGameSvrIdx", duplicateGameSvrIdx);
        s.sync("errmsg", errmsg);
        s.sync("ServerLocaleType", ServerLocaleType);
        s.sync("ServerIdx", ServerIdx);
        s.sync("chatLock", chatLock);
        s.sync("chatLockEndDate", chatLockEndDate);
        s.sync("chatLockReason", chatLockReason);
    }
};

} // namespace game::NetMsg
