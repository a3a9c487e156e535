#pragma once

#include "data/characters/JobType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "state/HarvestCooltime.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// Gathering in the fields. Its points are known by their npcUid, cooltimes are in seconds.

// All points that the character cannot use yet.
class HarvestCooltimesNotify : public NetMsgResult {
public:
    List<HarvestCooltime> cooltimes;

    void doSync(ISynchronizer& s) override { s.syncstr("npcId", cooltimes); }
};

class HarvestResult : public NetMsgResult {
public:
    Text fieldId;
    uint64_t npcUid = 0;
    float cooltime = 0;
    bool success = false;
    std::shared_ptr<RewardInfo> reward; // none when there was nothing
    JobType job = JobType::None;
    int32_t exp = 0; // what the character has now in that job

    void doSync(ISynchronizer& s) override {
        s.sync("fieldId", fieldId);
        s.sync("npcUid", npcUid);
        s.sync("cooltime", cooltime);
        s.sync("success", success);
        s.sync("reward", reward);
        s.syncenum("job", job);
        s.sync("exp", exp);
    }
};

class FishingResult : public NetMsgResult {
public:
    Text fieldId;
    uint64_t npcUid = 0;
    float cooltime = 0;
    std::shared_ptr<RewardInfo> reward; // none when there was nothing
    JobType job = JobType::None;
    int32_t exp = 0; // what the character has now in that job

    void doSync(ISynchronizer& s) override {
        s.sync("fieldId", fieldId);
        s.sync("npcUid", npcUid);
        s.sync("cooltime", cooltime);
        s.sync("reward", reward);
        s.syncenum("job", job);
        s.sync("exp", exp);
    }
};

class LevelUpJob : public NetMsgBase {
public:
    class Result;

    JobType jobType = JobType::None;

    void doSync(ISynchronizer& s) override { s.syncenum("jobType", jobType); }
};

class LevelUpJob::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// How tired the character is of battle and of gathering, and how fast that changes.
class FatigueNotify : public NetMsgResult {
public:
    float battleFatigue = 0;
    float battleFatigueSpeed = 0;
    float resrcFatigue = 0;
    float resrcFatigueSpeed = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("battleFatigue", battleFatigue);
        s.sync("battleFatigueSpeed", battleFatigueSpeed);
        s.sync("resrcFatigue", resrcFatigue);
        s.sync("resrcFatigueSpeed", resrcFatigueSpeed);
    }
};

// The client enlarges the bag through the store instead.
class ExpandInventory : public NetMsgBase {
public:
    class Result;
};

class ExpandInventory::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t inventoryCount = 0; // places in the bag

    void doSync(ISynchronizer& s) override { s.sync("inventoryCount", inventoryCount); }
};

} // namespace game::NetMsg
