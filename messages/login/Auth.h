#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// One of the account's characters.
class MyCharacter : public ISyncObjectNullable {
public:
    Text name;
    int32_t serverIdx = 0; // the game server where it lives

    void sync(ISynchronizer& s) override {
        s.sync("name", name);
        s.sync("serverIdx", serverIdx);
    }
};

// A game server as the login server knows it.
class GameServerStatus : public ISyncObjectNullable {
public:
    int32_t idx = 0;
    int32_t users = 0;
    bool lockLogin = false;
    bool rectrictChrCreate = false; // no new characters
    bool rectrictUserLogin = false;
    // Known to the login server only.
    Text addrForMobile;
    Text addrForStandalone; // empty when it is the same

    bool locked() const { return lockLogin; }
    bool IsAvailableFreely() const { return !lockLogin && !rectrictUserLogin; }
    const Text& GetAddress(bool isStandalone) const {
        return isStandalone && !addrForStandalone.empty() ? addrForStandalone : addrForMobile;
    }

    void sync(ISynchronizer& s) override {
        s.sync("idx", idx);
        s.sync("users", users);
        s.sync("lockLogin", lockLogin);
        s.sync("rectrictChrCreate", rectrictChrCreate);
        s.sync("rectrictUserLogin", rectrictUserLogin);
    }
};

// Signs in to the login server, after the account platform has let the player in.
class Auth : public NetMsgBase {
public:
    class Result;

    uint64_t userNid = 0;
    int64_t platformOtp = 0; // from the account platform, for this once
    Text clientver;
    Text packetver; // SerializerHelper::version
    Text datahash;  // of the data tables

    bool IsLobbyMsg() const override { return true; }
    void doSync(ISynchronizer& s) override {
        s.sync("userNid", userNid);
        s.sync("platformOtp", platformOtp);
        s.sync("clientver", clientver);
        s.sync("packetver", packetver);
        s.sync("datahash", datahash);
    }
};

class Auth::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    Text result; // why the player is refused; empty when signed in
    uint64_t userNid = 0;
    uint32_t loginLockType = 0;
    uint32_t loginLockEndDate = 0; // USec, 0 for ever
    uint32_t loginLockReason = 0;  // 0 when the account is not locked
    List<std::shared_ptr<GameServerStatus>> gameServerList;
    int32_t recommendServerIdx = 0;
    List<std::shared_ptr<MyCharacter>> characterList; // on all game servers
    bool isTestServer = false;
    bool isManager = false; // a game master's account

    void doSync(ISynchronizer& s) override {
        s.sync("result", result);
        s.sync("userNid", userNid);
        s.sync("loginLockType", loginLockType);
        s.sync("loginLockEndDate", loginLockEndDate);
        s.sync("loginLockReason", loginLockReason);
        s.sync("gameServerList", gameServerList);
        s.sync("recommendServerIdx", recommendServerIdx);
        s.sync("myCharacters", characterList);
        s.sync("isTestServer", isTestServer);
        s.sync("isManager", isManager);
    }
};

} // namespace game::NetMsg
