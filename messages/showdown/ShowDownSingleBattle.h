#pragma once

#include "battle/params/ShowDownSingleBattleParam.h"
#include "messages/base/NetMsgResult.h"
#include "records/competition/ShowDownSingleTeamSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// Something happens in the battle.
class ShowDownSingle_StateNotify : public NetMsgResult {
public:
    GAME_NESTED_ENUM(EventType, None, BattleStarted, DropBox, Storm)

    EventType evt = EventType::None;
    uint64_t teamId = 0;                              // whom it concerns, or 0
    uint64_t killerId = 0;                            // who killed that character, or 0
    std::shared_ptr<ShowDownSingleBattleParam> param; // as it is now

    void doSync(ISynchronizer& s) override {
        s.syncenum("evt", evt);
        s.sync("teamId", teamId);
        s.sync("killerId", killerId);
        s.sync("param", param);
    }
};

// The storm hurts a character.
class ShowDownSingle_StormDamage : public NetMsgResult {
public:
    uint64_t teamId = 0;
    float damage = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("damage", damage);
    }
};

// A character's place is decided, which everybody is told. With the first place the battle is over.
class ShowDownSingle_Result : public NetMsgResult {
public:
    uint64_t killerId = 0; // not for the first place
    uint32_t position = 0;
    int32_t getRating = 0; // what the battle brought
    int32_t season = 0;
    std::shared_ptr<ShowDownSingleTeamSchema> newInfo; // it tells whose result this is
    std::shared_ptr<RewardInfo> reward;
    std::shared_ptr<ShowDownSingleBattleParam> param;

    void doSync(ISynchronizer& s) override {
        s.sync("killerId", killerId);
        s.sync("position", position);
        s.sync("getRating", getRating);
        s.sync("season", season);
        s.sync("newRating", newInfo);
        s.sync("reward", reward);
        s.sync("param", param);
    }
};

} // namespace game::NetMsg
