/*
 * Requests with which game masters kill or spawn monsters during a battle. Each lists its
 * parameters in doSync, which runs after the fields common to requests. Two of them declare a
 * reply, and only the one for spawning adds a field to it.
 */
#pragma once

#include "core/values/RaceType.h"
#include "core/values/Vec3.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Commands of game masters.

class CheatKillMonster : public NetMsgBase {
public:
    class Result;

    Text arg; // which ones
    uint64_t targetUid = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("arg", arg);
        s.sync("targetUid", targetUid);
    }
};

// Adds no fields, so it tells neither how many monsters died nor which.
class CheatKillMonster::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

class CheatSpawnMonster : public NetMsgBase {
public:
    class Result;

    Text spawnInfoId;
    int32_t count = 0;
    // May be left empty, unlike the count and the team, which always have a value.
    Maybe<Vec3> pos;
    int32_t teamFlag = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("spawnInfoId", spawnInfoId);
        s.sync("count", count);
        s.sync("pos", pos);
        s.sync("teamFlag", teamFlag);
    }
};

class CheatSpawnMonster::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t monsterUid = 0; // of one of them

    void doSync(ISynchronizer& s) override { s.sync("monsterUid", monsterUid); }
};

// Chooses monsters by level, group and race instead of a spawn id, and declares no Result of its
// own.
class CheatInfTowerSpawnMonster : public NetMsgBase {
public:
    int32_t level = 0;
    int32_t groupId = 0;
    RaceType raceType;
    int32_t count = 0;
    Maybe<Vec3> pos;

    void doSync(ISynchronizer& s) override {
        s.sync("level", level);
        s.sync("groupId", groupId);
        s.sync("raceType", raceType);
        s.sync("count", count);
        s.sync("pos", pos);
    }
};

} // namespace game::NetMsg
