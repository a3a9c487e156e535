#pragma once

#include <memory>

#include "battle/params/BattleParam.h"
#include "core/containers/Dictionary.h"
#include "core/time/DateTimeOffset.h"
#include "sync/ISynchronizer.h"

namespace game {

// A game server's side in the global field.
class GlobalFieldTeam : public ISyncObjectNullable {
public:
    int32_t serverIdx = 0;
    int32_t teamFlag = 0;
    int32_t playerNum = 0;

    void sync(ISynchronizer& s) override {
        s.sync("serverIdx", serverIdx);
        s.sync("teamFlag", teamFlag);
        s.sync("playerNum", playerNum);
    }
};

// The field in which the players of several game servers meet.
class GlobalFieldBattleParam : public BattleParam {
public:
    int32_t groupIdx = 0; // of the servers that share it
    int32_t maxClientPerTeam = 0;
    int32_t currentPlayerNum = 0;
    DateTimeOffset limitTimeUtc; // when it closes
    Dictionary<int32_t, std::shared_ptr<GlobalFieldTeam>> teamsByServerIdx;

    bool IsGlobalDungeon() const override { return true; }

protected:
    void doSync(ISynchronizer& s) override {
        s.sync("groupIdx", groupIdx);
        s.sync("maxClientNumPerTeam", maxClientPerTeam);
        s.sync("limitTimeUtc", limitTimeUtc);
        s.sync("currentPlayerNum", currentPlayerNum);
        s.sync("teamFlagsByServerIdx", teamsByServerIdx);
    }
};

} // namespace game
