/*
 * Shared base of the guild dungeons: it looks up the boss for the HUD at the start and again after
 * each area is prepared, and shows the end of the fight in a DungeonResult window.
 */
#include "client/modes/guilds/GuildDungeonSceneParam.h"

#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/hud/MainUI.h"
#include "client/modes/dungeons/DungeonResult.h"

namespace game {

void GuildDungeonSceneParam::doStart() {
    hideUntilStart();
    showBoss();
}
Routine GuildDungeonSceneParam::doPrepareArea(int32_t area, NetMsg::AreaPreparedNotify notify) {
    // The boss is looked up only when the base has finished preparing the area.
    co_await TeamBattleSceneParam::doPrepareArea(area, notify);
    showBoss();
}
void GuildDungeonSceneParam::showBoss() const {
    BossTargetHud* const hud = MainUI::instance ? MainUI::instance->bossTargetHud() : nullptr;
    if (hud) hud->Set(simul()->world().findBoss());
}

void GuildDungeonSceneParam::showResult(bool win, std::function<void()> onReturnToField) {
    endFight();
    // Captured by value, since the functions may run after showResult has returned and its
    // arguments are gone.
    setResult(hero(), win, [=] {
        openResultWindow<DungeonResult>(
            [=](DungeonResult& window) { window.Set(win, false, nullptr, onReturnToField); });
    });
}

} // namespace game
