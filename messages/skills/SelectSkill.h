#pragma once

#include "core/math/Vector3.h"
#include "core/values/Amount.h"
#include "data/skills/SkillTargetInfo.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// The player uses a skill, which the client has started already.
class SelectSkill : public NetMsgBase {
public:
    class Result;
    class Notify;

    uint64_t monsterUid = 0;
    int32_t skillType = 0;
    SkillTargetInfo target;
    int32_t skillRunId = 0; // counts the uses of this skill
    Vector3 pos;            // where the fighter stands
    int32_t usedCombo = 0;  // the step of the combination

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("skillType", skillType);
        s.syncstr("target", target);
        s.sync("skillRunId", skillRunId);
        s.sync("pos", pos);
        s.sync("usedCombo", usedCombo);
    }
};

// When it is refused, the client stops the skill and takes over its cool time and cost.
class SelectSkill::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    bool success = false;
    float mp = 0;                   // what the fighter has now
    int64_t cooltimeRemainTick = 0; // of the battle
    int64_t cooltimeTotalTick = 0;
    Amount reqMana;
    float activeSkillWaitSec = 0; // so long the character starts no active skill

    void doSync(ISynchronizer& s) override {
        s.sync("success", success);
        s.sync("mp", mp);
        s.sync("cooltimeRemainTick", cooltimeRemainTick);
        s.sync("cooltimeTotalTick", cooltimeTotalTick);
        s.sync("reqMana", reqMana);
        s.sync("activeSkillWaitSec", activeSkillWaitSec);
    }
};

// Another fighter uses a skill.
class SelectSkill::Notify : public NetMsgResult {
public:
    uint64_t monsterUid = 0;
    int32_t skillType = 0;
    SkillTargetInfo target;
    int32_t skillRunId = 0;
    Vector3 pos;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("skillType", skillType);
        s.syncstr("target", target);
        s.sync("skillRunId", skillRunId);
        s.sync("pos", pos);
    }
};

} // namespace game::NetMsg
