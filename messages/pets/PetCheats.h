/*
 * Requests that add pets and vehicles, set their fatigue or remove vehicles, each with a nested
 * Result as its reply. A request only declares its Result; the definition follows, derives from
 * NetMsgResponse and takes over its constructors. Those leave the reply's own fields at their
 * defaults, so they are filled in afterwards. Each class with fields hands them to the
 * synchronizer in doSync, and a new field needs a line there too.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game::NetMsg {

// For manager accounts only.

class CheatPetAdd : public NetMsgBase {
public:
    class Result;

    Text type; // a row of the pet table
    int32_t count = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("type", type);
        s.sync("count", count);
    }
};

class CheatPetAdd::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // Whole records, as one request can ask for several pets through count.
    List<std::shared_ptr<PetSchema>> info;

    void doSync(ISynchronizer& s) override { s.sync("info", info); }
};

// Has no fields and so no doSync of its own: the type of the message is the whole request.
class CheatPetAddAll : public NetMsgBase {
public:
    class Result;
};

class CheatPetAddAll::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<PetSchema>> info;

    void doSync(ISynchronizer& s) override { s.sync("info", info); }
};

class CheatPetFatigue : public NetMsgBase {
public:
    class Result;

    Text filter;
    float fatigue = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("filter", filter);
        s.sync("fatigue", fatigue);
    }
};

// Carries ids, where the replies that add pets carry records. The receiver has to find the pets by
// these ids itself.
class CheatPetFatigue::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<uint64_t> ids;

    void doSync(ISynchronizer& s) override { s.sync("ids", ids); }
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

    // One record and not a list, since the request has no count. Null until it is set.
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

    List<uint64_t> ids;

    void doSync(ISynchronizer& s) override { s.sync("ids", ids); }
};

class CheatVehicleFatigue : public NetMsgBase {
public:
    class Result;

    Text filter;
    float fatigue = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("filter", filter);
        s.sync("fatigue", fatigue);
    }
};

class CheatVehicleFatigue::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<uint64_t> ids;

    void doSync(ISynchronizer& s) override { s.sync("ids", ids); }
};

} // namespace game::NetMsg
