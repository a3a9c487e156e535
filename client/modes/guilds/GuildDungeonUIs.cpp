/*
 * Keeps the clocks of the guild dungeons and of the battle field running. GuildDungeonUI decides
 * when its clock is seen and asks the derived class for the limit through limitTime, which reads
 * it from that dungeon's own param. GuildBattleFieldUI counts a fixed duration instead and also
 * updates the towers on the minimap in each frame.
 */
#include "client/modes/guilds/GuildDungeonUIs.h"

#include "battle/entities/SkyLightTower.h"
#include "battle/params/DungeonKinds.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/hud/MainMenuWindow.h"
#include "client/modes/DamageRankingWidget.h"
#include "client/ui/windows/WindowManager.h"
#include "core/time/GameTime.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(GuildDungeonUI, DungeonUI, timer)
AUTHORED(GuildExpDungeonUI, GuildDungeonUI)
AUTHORED(GuildRaidDungeonUI, GuildDungeonUI, damageRankWidget)
AUTHORED(GuildBattleFieldUI, DungeonUI, timer)

template <class Param>
static uint32_t limitOf(const BattleSimulation* simul) {
    // Gives 0 without a simulation or when its param is of another type than the one asked for.
    const auto* const param = simul ? dynamic_cast<const Param*>(simul->param.get()) : nullptr;
    return param ? param->limitTime : 0;
}
uint32_t GuildExpDungeonUI::limitTime() const {
    return limitOf<GuildExpDungeonBattleParam>(simul());
}
uint32_t GuildRaidDungeonUI::limitTime() const {
    return limitOf<GuildRaidBattleParam>(simul());
}

void GuildDungeonUI::onFrame() {
    // A negative area means that none has begun, so there is no time to show yet.
    const bool isFought = simul() && simul()->param && simul()->param->CurArea() >= 0;
    // After setAreaEnd the clock stays hidden until StartGame resets the flag, though its time is
    // still set below.
    timer->object()->setActive(isFought && !isDecided_);
    if (isFought) timer->SetRemainTimeUntil(limitTime());
}

void GuildBattleFieldUI::onFrame() {
    showTimeLeft(*timer, GameTime::secToTicks(duration));
    refreshMinimap();
}
void GuildBattleFieldUI::refreshMinimap() const {
    MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false);
    // The marks are on the minimap of the main menu, so without that window there is nothing to
    // update.
    if (!menu || !simul()) return;
    for (Entity& entity : simul()->world().getEntities()) {
        const auto* const tower = dynamic_cast<const SkyLightTower*>(&entity);
        // The siege passes a team and a building rate here; these towers pass -1 for the team and
        // the share that remains.
        if (tower) menu->minimap->SetTowerState(tower->getUid(), -1, tower->GetRemainRate());
    }
}

} // namespace game
