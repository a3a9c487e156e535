#pragma once

#include <memory>

#include "battle/params/BattleParam.h"
#include "sync/ISynchronizer.h"

namespace game {

// A player who was let into a dungeon.
class DungeonPlayerInfo : public ISyncObjectNullable {
public:
    uint64_t teamId = 0;
    bool entered = false;
    bool online = false;

    void sync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("entered", entered);
        s.sync("online", online);
    }
};

// A battle that leads through areas, one after the other. Its kinds are in DungeonKinds.h and
// ArenaBattleParam.h.
class DungeonBattleParam : public BattleParam {
public:
    int32_t curArea = -1;        // -1 before the first one
    int64_t areaStartedTick = 0; // of the game time
    bool isFieldDungeon = false; // it takes place in a field
    List<std::shared_ptr<DungeonPlayerInfo>> playerInfos;

    int32_t CurArea() const override { return curArea; }
    bool showVictorySeq() const override { return !isFieldDungeon; }
    bool showReadyStartEffect() const override { return !isFieldDungeon; }
    bool IsDungeon() const override { return isFieldDungeon; }

protected:
    DungeonBattleParam() = default;
    void doSync(ISynchronizer& s) override {
        s.sync("curArea", curArea);
        s.sync("areaStartedTick", areaStartedTick);
        s.sync("isFieldDungeon", isFieldDungeon);
        s.sync("playerInfos", playerInfos);
    }
};

} // namespace game
