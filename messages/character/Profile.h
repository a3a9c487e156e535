#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/social/LicenseInfo.h"
#include "records/team/DetailTeamInfo.h"

namespace game::NetMsg {

// What players see of each other.

class GetPlayerLocation : public NetMsgBase {
public:
    class Result;

    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override { s.sync("teamId", teamId); }
};

class GetPlayerLocation::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t teamId = 0;
    bool connected = false;
    Text fieldId; // this and the next only for one who is connected
    int32_t channel = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("connected", connected);
        s.sync("fieldId", fieldId);
        s.sync("channel", channel);
    }
};

class GetAvatarGuild : public NetMsgBase {
public:
    class Result;

    uint64_t teamId = 0;
    int32_t hash = 0; // of the card that the client has, 0 for none

    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("hash", hash);
    }
};

class GetAvatarGuild::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t teamId = 0;
    std::shared_ptr<AvatarGuildSchema> avatar;

    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("avatar", avatar);
    }
};

class GetDetailTeamInfo : public NetMsgBase {
public:
    class Result;

    uint64_t id = 0; // 0 to search by name
    Text name;

    void doSync(ISynchronizer& s) override {
        s.sync("id", id);
        s.sync("name", name);
    }
};

class GetDetailTeamInfo::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<DetailTeamInfo> teamInfo;

    void doSync(ISynchronizer& s) override { s.sync("teamInfo", teamInfo); }
};

// Fills in the character's profile card.
class RegisterLicense : public NetMsgBase {
public:
    class Result;

    int8_t gender = 0;
    int8_t nation = 0;
    uint8_t age = 0;
    Text address;
    uint64_t photoUid = 0;
    List<uint8_t> prefs; // what the player likes, in the order of choice

    LicenseInfo card(const Text& number) const; // as it is then

    void doSync(ISynchronizer& s) override {
        s.sync("gender", gender);
        s.sync("nation", nation);
        s.sync("age", age);
        s.sync("address", address);
        s.sync("photoUid", photoUid);
        s.syncbytes("prefs", prefs);
    }
};

class RegisterLicense::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    Text license; // the number of the card

    void doSync(ISynchronizer& s) override { s.sync("license", license); }
};

class ResetPkDeath : public NetMsgBase {
public:
    class Result;

    int32_t pkDeathCount = 0; // as the client shows it

    void doSync(ISynchronizer& s) override { s.sync("pkDeathCount", pkDeathCount); }
};

class ResetPkDeath::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t pkDeathCount = 0;
    uint32_t pkDeathTime = 0; // USec

    void doSync(ISynchronizer& s) override {
        s.sync("pkDeathCount", pkDeathCount);
        s.sync("pkDeathTime", pkDeathTime);
    }
};

} // namespace game::NetMsg
