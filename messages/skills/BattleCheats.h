/*
 * Carries commands that change the game by hand: killing and spawning monsters, adding, removing
 * and tiring vehicles, switching events, and free commands given as text. A command with a nested
 * Result gets a typed reply, which may bring back ids, a record or a message.
 * CheatInfTowerSpawnMonster and CheatEvent declare no such reply. The classes hold data only and
 * pass counts, filters and names on as they were given, so making sense of them is up to the
 * handler.
 */
#pragma once

#include "core/values/RaceType.h"
#include "core/values/Vec3.h"
#include "data/events/EventDataInfo.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/pets/VehicleSchema.h"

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

// Reports through its base alone and does not say how many monsters were killed.
class CheatKillMonster::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

class CheatVehicleAdd : public NetMsgBase {
public:
    class Result;

    Text type;

    void doSync(ISynchronizer& s) override { s.sync("type", type); }
};

class CheatVehicleAdd::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // The whole record and not just an id, so the receiver can show the new vehicle without
    // another request. It is null until set.
    std::shared_ptr<VehicleSchema> info;

    void doSync(ISynchronizer& s) override { s.sync("info", info); }
};

// The replies of this and the next name the vehicles that the filter chose.
class CheatVehicleRemove : public NetMsgBase {
public:
    class Result;

    Text filter;

    void doSync(ISynchronizer& s) override { s.sync("filter", filter); }
};

class CheatVehicleRemove::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // Ids are enough here, since the receiver only has to drop these vehicles. The list is empty
    // when the filter chose none.
    List<uint64_t> ids;

    void doSync(ISynchronizer& s) override { s.sync("ids", ids); }
};

class CheatVehicleFatigue : public NetMsgBase {
public:
    class Result;

    Text filter;
    // One value goes with the filter, so giving two vehicles different values takes two requests.
    float fatigue = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("filter", filter);
        s.sync("fatigue", fatigue);
    }
};

class CheatVehicleFatigue::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // Names the vehicles but does not bring back their fatigue.
    List<uint64_t> ids;

    void doSync(ISynchronizer& s) override { s.sync("ids", ids); }
};

class CheatSpawnMonster : public NetMsgBase {
public:
    class Result;

    Text spawnInfoId;
    // Starts at 0, so the sender has to set it to ask for any monsters.
    int32_t count = 0;
    // May be left empty, which is not the same as a position of all zeros, since that is a real
    // place.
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

    // A count of 5 still brings back a single uid, so the reply cannot be used to find the whole
    // group.
    uint64_t monsterUid = 0; // of one of them

    void doSync(ISynchronizer& s) override { s.sync("monsterUid", monsterUid); }
};

// Chooses the monsters by level, group and race where CheatSpawnMonster takes a spawnInfoId. It
// has no Result, so no uid comes back.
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

// Starts events, or ends them.
class CheatEvent : public NetMsgBase {
public:
    // One flag holds for the whole list, so starting some events and ending others takes two
    // messages. It is false at first, so a sender has to set it to add events.
    bool add = false;
    List<std::shared_ptr<EventDataInfo>> eventDataInfo;

    void doSync(ISynchronizer& s) override {
        s.sync("add", add);
        s.sync("eventDataInfo", eventDataInfo);
    }
};

// Any other command that the server knows.
class CheatServerCommand : public NetMsgBase {
public:
    class Result;

    // doSync passes the text on as it is, so the sender has to lower the case beforehand.
    Text cmd; // in lower case
    // Both arguments are text, so a number has to be written out by the sender and parsed by the
    // command.
    Text arg0;
    Text arg1;

    void doSync(ISynchronizer& s) override {
        s.sync("cmd", cmd);
        s.sync("arg0", arg0);
        s.sync("arg1", arg1);
    }
};

class CheatServerCommand::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    Text msg;
    float elapsed = 0; // the seconds that it took

    void doSync(ISynchronizer& s) override {
        s.sync("msg", msg);
        s.sync("elapsed", elapsed);
    }
};

} // namespace game::NetMsg
