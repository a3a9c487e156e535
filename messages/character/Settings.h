/*
 * Carries changes of a character's options, tutorial progress and plain attack, each as a request
 * with its Result. The Results of ChangeOption and SetDefaultAttackAttrType add no fields to the
 * base response, while that of ChangeTutorialState brings back the progress and a reward.
 */
#pragma once

#include "data/abilities/AttributeType.h"
#include "data/tutorials/TutorialInfoType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/OptionSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

class ChangeOption : public NetMsgBase {
public:
    class Result;

    // Fill in the whole object even when a single option has changed, as there is no field that
    // says which one did.
    std::shared_ptr<OptionSchema> options; // all of them

    void doSync(ISynchronizer& s) override { s.sync("options", options); }
};

class ChangeOption::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// The player has done a step of the tutorial.
class ChangeTutorialState : public NetMsgBase {
public:
    class Result;

    TutorialInfoType tutorialInfoType = TutorialInfoType::None;
    bool byCheat = false;

    void doSync(ISynchronizer& s) override {
        s.syncenum("tutorialInfoType", tutorialInfoType);
        s.sync("byCheat", byCheat);
    }
};

class ChangeTutorialState::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // The request names one step, but this is the whole set, so it replaces the value held before.
    // Two steps whose bits are worth 1 and 4 read as 5. The type has room for 64 steps.
    int64_t tutorialState = 0; // all steps done so far, a bit for each
    // Null until something fills it in, so check it before reading.
    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override {
        s.sync("tutorialState", tutorialState);
        s.sync("reward", reward);
    }
};

// Chooses the attribute of the plain attack.
class SetDefaultAttackAttrType : public NetMsgBase {
public:
    class Result;

    AttributeType attributeType = AttributeType::None;

    void doSync(ISynchronizer& s) override { s.syncenum("attributeType", attributeType); }
};

class SetDefaultAttackAttrType::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

} // namespace game::NetMsg
