#pragma once

#include "core/math/Vector3.h"
#include "core/values/Vec3.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Makes a unit follow another, so far behind it. Only servers use it.
class FollowTarget : public NetMsgResult {
public:
    uint64_t monsterUid = 0;
    uint64_t targetUid = 0;
    float followDist = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("targetUid", targetUid);
        s.sync("followDist", followDist);
    }
};

// Makes a unit walk to a place, by the way that each client finds.
class MoveAround : public NetMsgResult {
public:
    uint64_t monsterUid = 0;
    Vector3 pos;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("pos", pos);
    }
};

class StopMove : public NetMsgResult {
public:
    uint64_t monsterUid = 0;
    Maybe<Vec3> pos;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("pos", pos);
    }
};

// The player steers into another direction. There is no reply; the other clients get the Result.
class MoveState : public NetMsgBase {
public:
    class Result;

    uint64_t monsterUid = 0;
    int8_t dirIdx = 0; // -1 to stop
    Maybe<Vec3> pos;   // where that happens
    bool riding = false;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("dirIdx", dirIdx);
        s.sync("pos", pos);
        s.sync("riding", riding);
    }
};

class MoveState::Result : public NetMsgResult {
public:
    uint64_t monsterUid = 0;
    int8_t dirIdx = 0; // -1 to stop
    Maybe<Vec3> pos;
    Text vehicleType; // empty for none

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("dirIdx", dirIdx);
        s.sync("pos", pos);
        s.sync("vehicleType", vehicleType);
    }
};

// Where a unit stands. For test views.
class GetMoveState : public NetMsgBase {
public:
    class Result;

    uint64_t monsterUid = 0;

    void doSync(ISynchronizer& s) override { s.sync("monsterUid", monsterUid); }
};

class GetMoveState::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    Vector3 pos;
    float rot = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("pos", pos);
        s.sync("rot", rot);
    }
};

// What a unit's behaviour is doing. For test views.
class GetBrainState : public NetMsgBase {
public:
    class Result;

    uint64_t monsterUid = 0;

    void doSync(ISynchronizer& s) override { s.sync("monsterUid", monsterUid); }
};

class GetBrainState::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    Text name = "None";
    Text curNode = "None";
    Text DebugMsg = "None";

    void doSync(ISynchronizer& s) override {
        s.sync("name", name);
        s.sync("curNode", curNode);
        s.sync("DebugMsg", DebugMsg);
    }
};

} // namespace game::NetMsg
