#pragma once

#include "client/modes/guilds/GuildDungeonSceneParam.h"
#include "client/modes/guilds/GuildDungeonUIs.h"

namespace game {

namespace NetMsg {
class GuildExpDungeonResult;
}

// The dungeon for the experience of the guild. Nobody loses it.
class GuildExpDungeonBattleSceneParam : public GuildDungeonSceneParam {
public:
    Ref<GuildExpDungeonUI> ui;

    BattleType battleType() const override { return BattleType::GuildExpDungeon; }
    DungeonUI* getUI() override { return ui; }
    void doInit() override;
    COMPONENT

private:
    void OnGameResult(const NetMsg::GuildExpDungeonResult& result);
};

} // namespace game
