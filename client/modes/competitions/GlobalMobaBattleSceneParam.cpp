/*
 * Runs a match between two guilds on the client and writes its authored settings into the field's
 * data. doInit builds the UI, routes the server's notifications to it and then starts the battle;
 * OnGameResult ends the fight and leads to the result window. Who is red, blue or a spectator is
 * decided by sideOf, which serves the player himself as well as the entities that a spectator can
 * follow. The save path is separate from the match and fills in the minions of the levels on its
 * way.
 */
#include "client/modes/competitions/GlobalMobaBattleSceneParam.h"

#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/modes/competitions/MatchResultWindows.h"
#include "client/modes/matches/CompetitionManager.h"
#include "client/net/session/Session.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "engine/templates/Authored.h"
#include "messages/competition/GuildData.h"
#include "messages/global/GlobalMoba.h"
#include "records/units/MonsterInfo.h"

namespace game {

using namespace NetMsg;

AUTHORED(GlobalMobaBattleSceneParam, TeamArenaBattleSceneParam, lvUpgradeInfo, minions, dropBoxBuffs,
         dropBoxRegenTimeInSec, monsterSpawnInfo)
void GlobalMobaBattleSceneParam::Level::authored(Authored& fields) {
    fields.fields("towerHPBuffType, towerHPBuffAmount, exp, minionRegenTime", towerHPBuffAmount.type,
                  towerHPBuffAmount.val, exp, minionRegenTime);
}
void GlobalMobaBattleSceneParam::MonsterSpawns::authored(Authored& fields) {
    fields.fields(
        "exp, respawnReductionIntervalInSec, respawnReductionAmountInSec, maxRespawnTimeInSec, "
        "minRespawnTimeInSec",
        exp, respawnReductionIntervalInSec, respawnReductionAmountInSec, maxRespawnTimeInSec,
        minRespawnTimeInSec);
}

// --- Who is who ---

int32_t GlobalMobaBattleSceneParam::CalcTeamFlag(uint64_t guildId) const {
    const auto* const all = getParam<GlobalMobaBattleParam>();
    // Before there is a param nobody has a side, so IsObserver holds for everyone until then.
    if (!all) return -1;
    if (all->redTeamGuild && all->redTeamGuild->guildId == guildId) return 0;
    if (all->blueTeamGuild && all->blueTeamGuild->guildId == guildId) return 1;
    return -1;
}
// Members of the two guilds may also only watch, as when their side has no place left.
int32_t GlobalMobaBattleSceneParam::sideOf(uint64_t teamId, uint64_t guildId) const {
    const auto* const all = getParam<GlobalMobaBattleParam>();
    // An empty list of users proves nothing, so the guild alone decides then. Once the list has
    // users, a member of the red guild who is not among them gets -1, although CalcTeamFlag would
    // give 0.
    const bool onlyWatches = all && !all->users.empty() && !all->FindUserProfile(teamId);
    return onlyWatches ? -1 : CalcTeamFlag(guildId);
}
int32_t GlobalMobaBattleSceneParam::myTeamFlag() const {
    // Without a session the guild counts as 0.
    return sideOf(Session::teamId(), Session::HasInstance() ? Session::instance()->guildId() : 0);
}

// --- Its course ---

void GlobalMobaBattleSceneParam::doInit() {
    createUI<GlobalMobaUI>(param().users);
    if (IsObserver()) {
        startTick = simul()->getPauseUntil();
        ObserverManager::Instance->ShowObserverWindow(true);
    }
    addMsgHandler<GlobalMobaResultNotify>([this](const auto& msg) { OnGameResult(msg); });
    addMsgHandler<GlobalMobaChangedNotify>([this](const GlobalMobaChangedNotify& msg) {
        // The new state is copied in before Refresh, which reads the guilds and towers from the
        // param.
        if (msg.param) param().CopyFrom(*msg.param);
        if (ui()) ui()->Refresh();
    });
    showInUI(&GlobalMobaUI::OnTowerDestroyNotify);
    showInUI(&GlobalMobaUI::OnKillNotify);
    showInUI(&GlobalMobaUI::OnTowerSyncNotify);
    // Comes last, so that the UI and the handlers are in place when the battle starts.
    doStartBattle(param().startTick);
}

// The entity if it is a player whom this spectator can follow; null for all else.
static Monster* playerToWatch(Entity& entity) {
    Monster* const monster = entity.asMonster();
    const bool watches = ObserverManager::Instance && ObserverManager::Instance->IsObserver;
    return watches && monster && monster->isPlayer() ? monster : nullptr;
}

void GlobalMobaBattleSceneParam::onEntityAdded(Entity& entity) {
    BattleSceneParam::onEntityAdded(entity);
    TeamArenaBattleSceneParam::onEntityAdded(entity);
    if (Monster* const player = playerToWatch(entity))
        ObserverManager::Instance->AddPlayer(*player, sideOf(player->getUid(), player->getInfo()->guildId));
}
void GlobalMobaBattleSceneParam::onEntityRemoved(Entity& entity) {
    TeamArenaBattleSceneParam::onEntityRemoved(entity);
    if (const Monster* const player = playerToWatch(entity))
        ObserverManager::Instance->RemovePlayer(*player,
                                                sideOf(player->getUid(), player->getInfo()->guildId));
}

void GlobalMobaBattleSceneParam::OnGameResult(const GlobalMobaResultNotify& msg) {
    // Read before the message's param is copied in below, so the outcome and the banner rest on
    // the same side. A spectator counts as having won: with winner 1, side 0 loses, while 1 and -1
    // win.
    const int32_t mine = myTeamFlag();
    const bool win = mine == -1 || msg.winTeamFlag == mine;
    endFight();
    if (ui()) ui()->onResult(msg.winTeamFlag, mine);
    if (msg.param) param().CopyFrom(*msg.param);
    setResult(hero(), win, [this] {
        // The window gets a copy of the param, as it may be filled after this object is gone; self
        // is checked for the same reason.
        openResultWindow<GlobalMobaResultWindow>(
            [self = Ref(this), last = param()](GlobalMobaResultWindow& window) {
                if (self) self->DestroyUI();
                window.Set(last.fieldId, last.users, CompetitionManager::wayBack());
            });
    });
}

// --- For tools ---

// Gives each level its minions. Levels without any of their own have those of the last level that has some.
void GlobalMobaBattleSceneParam::setMinions(std::vector<LvUpgradeInfo>& levels) const {
    for (std::size_t i = 0; i < levels.size(); ++i) {
        if (i >= minions.size()) Logger::Warning(format("{0} Grade Minion Info is Null", i));
        if (minions.empty()) return Logger::Error("GlobalMoba not have minions data");
        // Repeats the last entry for the levels beyond the list. With 5 levels and 3 entries the
        // indices are 0, 1, 2, 2, 2, and levels 3 and 4 each log a warning. An empty list ends the
        // method above, as size() - 1 would wrap around.
        const FieldSettingNpc* const minion = minions[std::min(i, minions.size() - 1)];
        // An entry that is null or has no point leaves the level's data as it was. Levels that
        // share an entry still get a copy each, so changing one does not touch another.
        if (minion && minion->npcPoint)
            levels[i].minionSpawnData = std::make_shared<NpcPointData>(*minion->npcPoint);
    }
}

void GlobalMobaBattleSceneParam::save(FieldData& data) const {
    TeamArenaBattleSceneParam::save(data);
    // The cast to a reference throws if the data is of another kind, so save must be given a
    // GlobalMobaData.
    auto& arena = dynamic_cast<GlobalMobaData&>(data);
    // Copies just the LvUpgradeInfo part of the authored levels. setMinions then fills in this
    // copy, and the authored list stays as it is.
    arena.turretUpgradeInfo = std::vector<LvUpgradeInfo>(lvUpgradeInfo.begin(), lvUpgradeInfo.end());
    setMinions(arena.turretUpgradeInfo.edit());
    arena.dropBoxBuffs = MobaSkillBuffSetting::toData(dropBoxBuffs);
    arena.mobaMonsterSpawnInfo = monsterSpawnInfo;
    arena.dropBoxRegenTimeInSec = dropBoxRegenTimeInSec;
}

} // namespace game
