#pragma once

#include "client/modes/guilds/GuildDungeonSceneParam.h"
#include "client/modes/guilds/GuildDungeonUIs.h"

namespace game {

namespace NetMsg {
class GuildRaidBattleResult;
}

// A guild against a boss and the clock. All see who does the most damage.
class GuildRaidBattleSceneParam : public GuildDungeonSceneParam {
public:
    Ref<GuildRaidDungeonUI> ui;

    BattleType battleType() const override { return BattleType::GuildRaid; }
    DungeonUI* getUI() override { return ui; }
    Routine initTest(std::string fieldId) override;
    void doInit() override;
    COMPONENT

private:
    void OnGameResult(const NetMsg::GuildRaidBattleResult& result);
};

} // namespace game
