#pragma once

#include "battle/projectiles/ProjSyncData.h"
#include "battle/skills/OperationResult.h"
#include "battle/skills/SkillTarget.h"
#include "data/field/points/PosRot.h"
#include "data/skills/MonsterSkillInfo.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResult.h"

namespace game::NetMsg {

// What the server decides while a skill runs. skillRunId counts the uses of one skill: what comes for an
// earlier one is ignored.

class SkillActivated : public NetMsgResult {
public:
    uint64_t monsterUid = 0;
    int32_t skillType = 0;
    SkillTarget target;
    int32_t skillRunId = 0;
    PosRot pos; // of the fighter

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("skillType", skillType);
        s.sync("target", target);
        s.sync("skillRunId", skillRunId);
        s.syncstr("pos", pos);
    }
};

class SkillDeactivated : public NetMsgResult {
public:
    uint64_t monsterUid = 0;
    int32_t skillType = 0;
    int32_t skillRunId = 0;
    bool terminated = false; // before its time

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("skillType", skillType);
        s.sync("skillRunId", skillRunId);
        s.sync("terminated", terminated);
    }
};

// One operation of the skill has hit a target.
class SkillOperExecuted : public NetMsgResult {
public:
    uint64_t monsterUid = 0;
    int32_t skillType = 0;
    uint8_t operNum = 0;   // the number of the operation
    int32_t timingIdx = 0; // and of its step
    int32_t skillRunId = 0;
    uint64_t target = 0;
    std::shared_ptr<OperationResult> result;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("skillType", skillType);
        s.sync("operNum", operNum);
        s.sync("timingIdx", timingIdx);
        s.sync("skillRunId", skillRunId);
        s.sync("target", target);
        s.sync("result", result);
    }
};

// Only servers use it.
class SkillAutoUsingUpdate : public NetMsgBase {
public:
    List<MonsterSkillInfo> skills;

    void doSync(ISynchronizer& s) override { s.sync("skills", skills); }
};

// The projectiles that one step of a skill fires.
class ProjectileCreateNotify : public NetMsgResult {
public:
    using ProjSyncData = game::ProjSyncData;

    uint64_t monsterUid = 0;
    int32_t timingNum = 0; // the number of the step
    int32_t skillType = 0;
    List<std::shared_ptr<ProjSyncData>> projSyncDatas;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("timingNum", timingNum);
        s.sync("skillType", skillType);
        s.sync("projSyncDatas", projSyncDatas);
    }
};

// The projectiles of a step have arrived.
class ProjectileExecuted : public NetMsgResult {
public:
    uint64_t monsterUid = 0;
    int32_t skillType = 0;
    int32_t skillRunId = 0;
    int32_t timingNum = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("skillType", skillType);
        s.sync("skillRunId", skillRunId);
        s.sync("timingNum", timingNum);
    }
};

} // namespace game::NetMsg
