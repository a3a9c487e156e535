#pragma once

#include "data/collections/FieldGuideTable.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// The field guide: monsters to kill and things to gather, new every week.

// The season of the field guide has another phase.
class FieldguideStateNotify : public NetMsgResult {
public:
    class Info;

    int32_t phase = 0;
    uint32_t phaseEndSec = 0; // USec

    void doSync(ISynchronizer& s) override {
        s.sync("phase", phase);
        s.sync("phaseEndSec", phaseEndSec);
    }
};

// Nothing carries it.
class FieldguideStateNotify::Info : public ISyncObjectNullable {
public:
    void sync(ISynchronizer&) override {}
};

// The character has killed or gathered one of the targets.
class FieldGuide_UpdateCompletingCount : public NetMsgResult {
public:
    FieldGuideType type = FieldGuideType::Hunt;
    Text tid = ""; // the target, by its name in the table
    int32_t addCount = 1;
    bool reset = false; // for FieldGuideInfo

    std::string ToString() const;

    void doSync(ISynchronizer& s) override {
        s.syncenum("type", type);
        s.sync("tid", tid);
        s.sync("addCount", addCount);
        s.sync("reset", reset);
    }
};

// Hands in an entry.
class FieldGuide_SubmitCompleted : public NetMsgBase {
public:
    class Result;

    FieldGuideType type = FieldGuideType::Hunt;
    int32_t id = 0;

    void doSync(ISynchronizer& s) override {
        s.syncenum("type", type);
        s.sync("id", id);
    }
};

class FieldGuide_SubmitCompleted::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<RewardInfo> reward;
    bool rewardMailSent = false; // the reward comes by mail: the client does not apply it

    void doSync(ISynchronizer& s) override {
        s.sync("reward", reward);
        s.sync("rewardMailSent", rewardMailSent);
    }
};

class FieldGuide_GetSpecialReward : public NetMsgBase {
public:
    class Result;

    FieldGuideType type = FieldGuideType::Hunt;
    int32_t id = 0;

    void doSync(ISynchronizer& s) override {
        s.syncenum("type", type);
        s.sync("id", id);
    }
};

class FieldGuide_GetSpecialReward::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<RewardInfo> reward;
    bool rewardMailSent = false; // the reward comes by mail: the client does not apply it

    void doSync(ISynchronizer& s) override {
        s.sync("reward", reward);
        s.sync("rewardMailSent", rewardMailSent);
    }
};

} // namespace game::NetMsg
