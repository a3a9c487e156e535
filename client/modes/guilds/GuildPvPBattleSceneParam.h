#pragma once

#include "client/battle/scenes/TeamBattleSceneParam.h"
#include "client/modes/guilds/GuildPvPUI.h"

namespace game {

namespace NetMsg {
class GuildPvPBattle_Result;
}

// Two guilds and a flag, which has to be carried home.
class GuildPvPBattleSceneParam : public TeamBattleSceneParam {
public:
    Ref<GuildPvPUI> ui;

    BattleType battleType() const override { return BattleType::GuildPvP; }
    int32_t myTeamFlag() const override;
    DungeonUI* getUI() override { return ui; }
    Routine initTest(std::string fieldId) override;
    void doInit() override;
    // Adds what only this battle's own minimap shows.
    void onEntityAdded(Entity& entity) override;
    void onEntityRemoved(Entity& entity) override;
    COMPONENT

private:
    void OnStateNotify(const NetMsg::GuildPvPBattle_StateNotify& notify);
    void OnGameResult(const NetMsg::GuildPvPBattle_Result& result);
};

} // namespace game
