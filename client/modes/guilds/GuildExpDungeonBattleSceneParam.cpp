/*
 * Runs the guild's experience dungeon: doInit creates the UI and registers the result handler,
 * which stops the clock and shows a won result through the base class.
 */
#include "client/modes/guilds/GuildExpDungeonBattleSceneParam.h"

#include "engine/templates/Authored.h"
#include "messages/guildbattles/GuildExpDungeons.h"

namespace game {

AUTHORED(GuildExpDungeonBattleSceneParam, BattleSceneParam)

void GuildExpDungeonBattleSceneParam::doInit() {
    ui = createDungeonUI<GuildExpDungeonUI>();
    addMsgHandler<NetMsg::GuildExpDungeonResult>([this](const auto& result) { OnGameResult(result); });
}

// All members of the guild hear of each dungeon's end.
void GuildExpDungeonBattleSceneParam::OnGameResult(const NetMsg::GuildExpDungeonResult& result) {
    // With battle 5 running here, the end of dungeon 7 must not end it.
    if (result.dungeonId != battleParam()->id) return;
    if (ui) ui->setAreaEnd();
    showResult(true, GuildReturn::toExpDungeons);
}

} // namespace game
