#pragma once

#include "core/math/Vector3.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/guild/AvatarGuildSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

class MonsterDieNotify : public NetMsgResult {
public:
    uint64_t deadMonsterUid = 0;
    uint64_t killerMonsterUid = 0;
    float damage = 0;         // of the last hit
    bool blowaway = false;    // it knocked the dead away
    bool immidiately = false; // without the time that dying takes

    void doSync(ISynchronizer& s) override {
        s.sync("deadMonsterUid", deadMonsterUid);
        s.sync("killerMonsterUid", killerMonsterUid);
        s.sync("damage", damage);
        s.sync("blowaway", blowaway);
        s.sync("immidiately", immidiately);
    }
};

// What a kill earned.
class RewardNotify : public NetMsgResult {
public:
    uint64_t deadMonsterUid = 0;
    uint64_t partyMemberUid = 0; // whose share it is; 0 when the player has no party
    std::shared_ptr<RewardInfo> reward;
    bool inventoryFull = false; // some items found no place

    void doSync(ISynchronizer& s) override {
        s.sync("deadMonsterUid", deadMonsterUid);
        s.sync("partyMemberUid", partyMemberUid);
        s.sync("reward", reward);
        s.sync("inventoryFull", inventoryFull);
    }
};

class MonsterLevelUpNotify : public NetMsgResult {
public:
    uint64_t monsterUid = 0;
    int32_t level = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("level", level);
    }
};

// Revives the player's character. The notifications tell all clients, also when nobody asked.
class Revive : public NetMsgBase {
public:
    class Result;
    class PkPenaltyNotify;
    class StartNotify;
    class EndNotify;

    bool crystalRevive = false; // on the spot, for crystals

    void doSync(ISynchronizer& s) override { s.sync("crystalRevive", crystalRevive); }
};

class Revive::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// The penalty for a death between players applies.
class Revive::PkPenaltyNotify : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

class Revive::StartNotify : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t monsterUid = 0;
    Vector3 revivePos;
    float angle = 0;
    float hpRate = 0; // what it will have of its HP and MP, up to 1
    float mpRate = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("revivePos", revivePos);
        s.sync("angle", angle);
        s.sync("hpRate", hpRate);
        s.sync("mpRate", mpRate);
    }
};

class Revive::EndNotify : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t monsterUid = 0;
    List<uint8_t> buf; // what the sync of the fighter writes

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.syncbytes("buf", buf);
    }
};

// A player killed another.
class PvpStateNotify : public NetMsgResult {
public:
    std::shared_ptr<AvatarGuildSchema> killer;
    std::shared_ptr<AvatarGuildSchema> victim;
    int32_t pkDeathCount = 0; // how often players have killed the victim
    uint32_t pkDeathTime = 0; // USec

    void doSync(ISynchronizer& s) override {
        s.sync("killer", killer);
        s.sync("victim", victim);
        s.sync("pkDeathCount", pkDeathCount);
        s.sync("pkDeathTime", pkDeathTime);
    }
};

// Sets what a fighter has recovered outside combat.
class PeaceRecoverNotify : public NetMsgResult {
public:
    uint64_t monsterUid = 0;
    float hp = 0;
    float mp = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("hp", hp);
        s.sync("mp", mp);
    }
};

} // namespace game::NetMsg
