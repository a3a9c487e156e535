#pragma once

#include "client/battle/scenes/BattleSceneParam.h"
#include "client/modes/worldboss/WorldBossUI.h"

namespace game {

namespace NetMsg {
class WorldBoss_Result;
}

// Everybody against a boss and the clock. All see who does the most damage.
class WorldBossBattleSceneParam : public BattleSceneParam {
public:
    Ref<WorldBossUI> ui;

    BattleType battleType() const override { return BattleType::WorldBoss; }
    DungeonUI* getUI() override { return ui; }
    Routine initTest(std::string fieldId) override;
    void doInit() override;
    void doStart() override { checkDeadHero(); }
    void onMonsterDie(Monster& monster, uint64_t) override { onHeroDied(monster, DeathPopUp::DungeonDie); }
    COMPONENT

private:
    void OnGameResult(const NetMsg::WorldBoss_Result& result);
};

} // namespace game
