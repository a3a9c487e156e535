#pragma once

#include "battle/params/BattleParam.h"
#include "core/time/TimeUtil.h"
#include "sync/ISynchronizer.h"

namespace game {

// The field in which guilds fight for the sky-light towers.
class GuildBattleFieldBattleParam : public BattleParam {
public:
    int64_t startTick = 0;
    int64_t endTick = 0;

    bool started() const { return TimeUtil::isExpired(startTick); }
    bool ended() const { return TimeUtil::isExpired(endTick); }

protected:
    void doSync(ISynchronizer& s) override {
        s.sync("startTick", startTick);
        s.sync("endTick", endTick);
    }
};

} // namespace game
