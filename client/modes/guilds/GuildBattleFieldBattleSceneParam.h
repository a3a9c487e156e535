#pragma once

#include "client/battle/scenes/BattleSceneParam.h"
#include "client/modes/guilds/GuildDungeonUIs.h"

namespace game {

class SkyLightTower;
namespace NetMsg {
class GuildBattleField_SkyLightTowerRewardNotify;
class GuildBattleField_SkyLightTowerStateNotify;
} // namespace NetMsg

// Guilds take what the sky-light towers have.
class GuildBattleFieldBattleSceneParam : public BattleSceneParam {
public:
    Ref<GuildBattleFieldUI> ui;
    int64_t startTick = -1; // of the last area, -1 before

    BattleType battleType() const override { return BattleType::GuildBattleField; }
    int32_t myTeamFlag() const override;
    DungeonUI* getUI() override { return ui; }
    void doInit() override;
    void doStart() override {}
    Routine doStartArea(int32_t area, NetMsg::AreaStartedNotify notify) override;
    COMPONENT

private:
    SkyLightTower* towerOf(uint64_t uid) const; // null, and an error in the log, for anything else
    void OnGameResult();
    void OnTowerStateNotify(const NetMsg::GuildBattleField_SkyLightTowerStateNotify& notify);
    void OnTowerRewardNotify(const NetMsg::GuildBattleField_SkyLightTowerRewardNotify& notify);
};

} // namespace game
