/*
 * Runs the team arena on the client as the server's messages arrive. doInit creates the interface
 * and registers the handlers, which from then on update both the param, with its users and scores,
 * and the interface. Sides are looked up in the param by character id, and -1 means that the
 * character belongs to neither team. A spectator also gets an observer window, and the result ends
 * the fight and leads to the result window.
 */
#include "client/modes/competitions/MobaBattleSceneParam.h"

#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/modes/competitions/MatchResultWindows.h"
#include "client/modes/matches/CompetitionManager.h"
#include "client/net/session/Session.h"
#include "core/time/GameTime.h"
#include "engine/templates/Authored.h"
#include "messages/moba/MobaEvents.h"
#include "records/units/MonsterInfo.h"

namespace game {

using namespace NetMsg;

AUTHORED(MobaBattleSceneParam, TeamArenaBattleSceneParam, monsterBuffs, scorePerTurretKill,
         scorePerPlayerKill)

// --- Who is who ---

int32_t MobaBattleSceneParam::myTeamFlag() const {
    const Combatant* const view = worldProxy() ? worldProxy()->getHero() : nullptr;
    // Also -1 while there is no world or no hero in it, so callers can't tell this from a hero
    // without a team.
    return view ? param().getPlayerTeamFlag(view->getUid()) : -1;
}
bool MobaBattleSceneParam::IsObserver() const {
    // Asks for the session's own id instead of the hero in view, so the answer doesn't depend on a
    // hero being there.
    return param().getPlayerTeamFlag(Session::teamId()) == -1;
}

BattleSceneParam::Items MobaBattleSceneParam::GetOverrideItems(bool, const Monster& monster) const {
    // Filled at the first request and kept, which is why this const method needs the member to be
    // mutable.
    if (_costumeOverrider.empty()) {
        _costumeOverrider.Set(0, teamItem0);
        _costumeOverrider.Set(1, teamItem1);
    }
    return _costumeOverrider.MakeItemList(param().getPlayerTeamFlag(monster.getUid()),
                                          *monster.getInfo()->items);
}

// --- Its course ---

void MobaBattleSceneParam::doInit() {
    showObserverUI_ = false;
    createUI<MobaUI>(param().users);
    // Gives a spectator a start to count down to in onFrame, even before a state change arrives.
    if (IsObserver()) startTick = simul()->getPauseUntil();
    addMsgHandler<MobaResultNotify>([this](const auto& msg) { OnGameResult(msg); });
    addMsgHandler<MobaGameStateChangedNotify>([this](const auto& msg) { OnStateChangedNotify(msg); });
    addMsgHandler<MobaBuffNotify>([this](const auto&) { refreshScore(); });
    addMsgHandler<MobaTowerDestroyNotify>([this](const auto& msg) { OnTowerDestroyNotify(msg); });
    addMsgHandler<MobaKillNotify>([this](const auto& msg) { OnKillNotify(msg); });
}

void MobaBattleSceneParam::doStart() {
    HeroController* const hero = HeroController::current();
    if (hero) hero->ResetAutoAction();
    TeamArenaBattleSceneParam::doStart();
}

void MobaBattleSceneParam::refreshScore() {
    if (ui()) ui()->Refresh();
}

void MobaBattleSceneParam::OnStateChangedNotify(const MobaGameStateChangedNotify& msg) {
    // Copied first, because the lines below read the new startTick, where -1 means that no start
    // is set.
    if (msg.param) param().CopyFrom(*msg.param);
    if (param().startTick != -1 && IsObserver()) ObserverManager::Instance->ShowObserverWindow(true);
    doStartBattle(param().startTick);
    refreshScore();
}

// Opens the spectator's window in the last seconds before the match begins.
void MobaBattleSceneParam::onFrame() {
    // showObserverUI_ makes this happen once, although it is checked every frame. Whoever joins
    // after the start passes the test of the tick below at once.
    if (!simul() || !ui() || !IsObserver() || showObserverUI_ || startTick < 0) return;
    if (GameTime::GetGameTick() < startTick - GameTime::secToTicks(ui()->readyDuration)) return;
    ObserverManager::Instance->ShowObserverWindow(true);
    showObserverUI_ = true;
}

void MobaBattleSceneParam::OnKillNotify(const MobaKillNotify& msg) {
    // The message brings only the points gained, so they are added to the score here. This comes
    // before the interface is told, and also happens without one.
    param().PlusScore(msg.scoredTeam, msg.scoredPoint);
    if (ui()) ui()->OnKillNotify(msg);
}
void MobaBattleSceneParam::OnTowerDestroyNotify(const MobaTowerDestroyNotify& msg) {
    param().PlusScore(msg.scoredTeam, msg.scoredPoint);
    if (ui()) ui()->OnTowerDestroyNotify(msg);
}

void MobaBattleSceneParam::OnGameResult(const MobaResultNotify& msg) {
    const int32_t mine = myTeamFlag();
    // A spectator has no side and is treated as a winner, whichever team has won.
    const bool win = mine == -1 || msg.winTeamFlag == mine;
    endFight();
    if (ui()) ui()->onResult(win);
    if (msg.param) param().CopyFrom(*msg.param);
    setResult(hero(), win, [this] {
        // The param is copied into the callback, so the window can still be filled once the
        // interface is destroyed. Ref is tested because this object may be gone by then.
        openResultWindow<MobaResultWindow>([self = Ref(this), last = param()](MobaResultWindow& window) {
            if (self) self->DestroyUI();
            window.Set(last.fieldId, last.users, last.redTeamScore, last.blueTeamScore,
                       CompetitionManager::wayBack());
        });
    });
}

void MobaBattleSceneParam::save(FieldData& data) const {
    TeamArenaBattleSceneParam::save(data);
    // A cast to a reference throws std::bad_cast if the data belongs to another mode.
    auto& moba = dynamic_cast<MobaData&>(data);
    moba.monsterBuffs = MobaSkillBuffSetting::toData(monsterBuffs);
    moba.scorePerTurretKill = scorePerTurretKill;
    moba.scorePerPlayerKill = scorePerPlayerKill;
}

} // namespace game
