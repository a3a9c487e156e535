/*
 * Runs the guild battle field on the client: it creates the UI, waits for the hero to show the
 * start, and handles three messages, for a tower's state, a tower's reward and the result. Both
 * tower handlers find their tower through towerOf and do nothing further if it isn't there. The
 * result removes the UI and leads to the result window.
 */
#include "client/modes/guilds/GuildBattleFieldBattleSceneParam.h"

#include "battle/entities/SkyLightTower.h"
#include "battle/params/GuildBattleFieldBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/guild/GuildBattleFieldResultWindow.h"
#include "client/net/session/Session.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "engine/templates/Authored.h"
#include "messages/guildbattles/GuildBattleField.h"

namespace game {

using namespace NetMsg;

AUTHORED(GuildBattleFieldBattleSceneParam, BattleSceneParam)

int32_t GuildBattleFieldBattleSceneParam::myTeamFlag() const {
    const auto* const param = getParam<GuildBattleFieldBattleParam>();
    // Looked up by the session's team id, not by a hero, so it also works before the hero exists.
    // Without a param it is 0.
    return param ? param->getPlayerTeamFlag(Session::teamId()) : 0;
}

void GuildBattleFieldBattleSceneParam::doInit() {
    ui = createDungeonUI<GuildBattleFieldUI>();
    addMsgHandler<GuildBattleField_Result>([this](const auto&) { OnGameResult(); });
    addMsgHandler<GuildBattleField_SkyLightTowerStateNotify>(
        [this](const auto& notify) { OnTowerStateNotify(notify); });
    addMsgHandler<GuildBattleField_SkyLightTowerRewardNotify>(
        [this](const auto& notify) { OnTowerRewardNotify(notify); });
}

// This field has no tasks to show, only its start.
Routine GuildBattleFieldBattleSceneParam::doStartArea(int32_t, AreaStartedNotify) {
    // An area can start before the hero is there; the tick is read and the start shown only once
    // it exists.
    co_await until([] { return hero() != nullptr; });
    startTick = simul()->getPauseUntil();
    showReadyStart(startTick);
}

// --- The towers ---

SkyLightTower* GuildBattleFieldBattleSceneParam::towerOf(uint64_t uid) const {
    auto* const tower = dynamic_cast<SkyLightTower*>(simul()->world().findEntity(uid));
    // Both tower handlers come through here, so a reward for an unknown uid is logged with this
    // text too.
    if (!tower) Logger::Error(format("[SkyLightTowerStateNotify] tower is null {0}", uid));
    return tower;
}
void GuildBattleFieldBattleSceneParam::OnTowerStateNotify(
    const GuildBattleField_SkyLightTowerStateNotify& notify) {
    if (SkyLightTower* const tower = towerOf(notify.towerUid)) tower->SetRemainCount(notify.remainCount);
}
void GuildBattleFieldBattleSceneParam::OnTowerRewardNotify(
    const GuildBattleField_SkyLightTowerRewardNotify& notify) {
    // The tower itself isn't changed; it only has to exist for the reward to be taken.
    if (towerOf(notify.towerUid)) takeReward(notify.reward, false, true);
}

void GuildBattleFieldBattleSceneParam::OnGameResult() {
    if (ui) ui->object()->destroy();
    // The handler drops the content of the message and always passes true: the end of this battle
    // counts as a success for everybody.
    setResult(hero(), true, [this] {
        openResultWindow<GuildBattleFieldResultWindow>(
            [type = battleType()](auto& window) { window.Set(true, DungeonUI::entrance(type)); });
    });
}

} // namespace game
