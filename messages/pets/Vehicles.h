#pragma once

#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// Equips a vehicle.
class ChangeVehicle : public NetMsgBase {
public:
    class Result;

    uint64_t vehicleId = 0; // 0 for none

    void doSync(ISynchronizer& s) override { s.sync("vehicleId", vehicleId); }
};

class ChangeVehicle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t vehicleId = 0;

    void doSync(ISynchronizer& s) override { s.sync("vehicleId", vehicleId); }
};

// Mounts the equipped vehicle. The Result tells all clients in the battle.
class RideVehicle : public NetMsgBase {
public:
    class Result;

    uint64_t vehicleId = 0; // 0 to dismount

    void doSync(ISynchronizer& s) override { s.sync("vehicleId", vehicleId); }
};

class RideVehicle::Result : public NetMsgResult {
public:
    uint64_t monsterUid = 0; // the rider
    Text vehicleType;        // its row in the table, empty when he has dismounted

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("vehicleType", vehicleType);
    }
};

class SellVehicle : public NetMsgBase {
public:
    class Result;

    List<uint64_t> vehicleId;

    void doSync(ISynchronizer& s) override { s.sync("vehicleId", vehicleId); }
};

class SellVehicle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override { s.sync("reward", reward); }
};

// Makes new vehicles of others.
class CombineVehicle : public NetMsgBase {
public:
    class Result;

    List<uint64_t> materialVehicles;
    ItemType boostScrollType = ItemType::None; // the scroll that helps, or None

    void doSync(ISynchronizer& s) override {
        s.sync("materialVehicles", materialVehicles);
        s.syncenum("boostScrollType", boostScrollType);
    }
};

// The vehicles that were sent are used up.
class CombineVehicle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t successCount = 0;
    std::shared_ptr<RewardInfo> reward;
    uint64_t mailId = 0;                        // of the mail that brings the result, 0 when none was sent
    std::shared_ptr<MaterialSchema> removedMat; // what it took besides, or null

    void doSync(ISynchronizer& s) override {
        s.sync("successCount", successCount);
        s.sync("reward", reward);
        s.sync("mailId", mailId);
        s.sync("removedMat", removedMat);
    }
};

class LevelUpVehicle : public NetMsgBase {
public:
    class Result;

    uint64_t vehicleId = 0;
    List<uint64_t> itemUids; // what is used up for it
    List<std::shared_ptr<MaterialSchema>> materials;

    void doSync(ISynchronizer& s) override {
        s.sync("vehicleId", vehicleId);
        s.sync("itemUids", itemUids);
        s.sync("materials", materials);
    }
};

class LevelUpVehicle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<VehicleSchema> vehicle;

    void doSync(ISynchronizer& s) override { s.sync("vehicle", vehicle); }
};

class LockVehicle : public NetMsgBase {
public:
    class Result;

    uint64_t id = 0;
    bool islocked = false; // the state that it shall have

    void doSync(ISynchronizer& s) override {
        s.sync("id", id);
        s.sync("islocked", islocked);
    }
};

class LockVehicle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    bool islocked = false;

    void doSync(ISynchronizer& s) override { s.sync("islocked", islocked); }
};

} // namespace game::NetMsg
