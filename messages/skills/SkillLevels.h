#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

class LevelUpSkill : public NetMsgBase {
public:
    class Result;

    static inline bool ignoreSkillPoint = true; // for servers, as in LevelUpMastery

    int32_t skillType = 0;

    void doSync(ISynchronizer& s) override { s.sync("skillType", skillType); }
};

class LevelUpSkill::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint8_t level = 0; // the skill's new one
    int64_t gold = 0;  // what the character has left

    void doSync(ISynchronizer& s) override {
        s.sync("level", level);
        s.sync("gold", gold);
    }
};

class LevelUpMastery : public NetMsgBase {
public:
    class Result;

    static inline bool ignoreSkillPoint = true;

    int32_t masteryType = 0;

    void doSync(ISynchronizer& s) override { s.sync("masteryType", masteryType); }
};

class LevelUpMastery::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t masteryType = 0;
    uint8_t level = 0; // the new one

    void doSync(ISynchronizer& s) override {
        s.sync("masteryType", masteryType);
        s.sync("level", level);
    }
};

// Takes back all masteries, skill points and skills in quick slots.
class ResetSkillPoints : public NetMsgBase {
public:
    class Result;

    int32_t priceIdx = 0; // 0 for the price in the game's parameters, 1 for another

    void doSync(ISynchronizer& s) override { s.sync("priceIdx", priceIdx); }
};

class ResetSkillPoints::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

} // namespace game::NetMsg
