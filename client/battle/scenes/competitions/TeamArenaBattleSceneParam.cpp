/*
 * Connects an arena battle with its interface, the clock and the tools. The interface hears of
 * units that come and go as long as it is there, and adoptStart holds the simulation until the
 * given tick. The last part turns authored settings into the data that battles read.
 */
#include "client/battle/scenes/competitions/TeamArenaBattleSceneParam.h"

#include "battle/params/BattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/time/GameTime.h"
#include "engine/templates/Authored.h"
#include "messages/skills/BattleCheats.h"

namespace game {

AUTHORED(TeamArenaBattleSceneParam, TeamBattleSceneParam, maxTeamMemberCount, playTimeLimitInSec,
         startDelayInSec, teamItem0, teamItem1)
AUTHORED_RECORD(MobaSkillBuffSetting, spawns, buffs, duration, isTeamBuff)
void MobaSkillBuffSetting::Unit::authored(Authored& fields) {
    fields.fields("abilityType, amountType, amount, buffType", abilityType, amount.type, amount.val, buffType);
}

// --- What others see ---

void TeamArenaBattleSceneParam::DestroyUI() {
    ObserverManager::DestroyUI(ui_);
}

void TeamArenaBattleSceneParam::onEntityAdded(Entity& entity) {
    if (ui_) ui_->onEntityAdded(entity);
}
void TeamArenaBattleSceneParam::onEntityRemoved(Entity& entity) {
    if (ui_) ui_->onEntityRemoved(entity);
}

bool TeamArenaBattleSceneParam::GetHudTypeSub(const Monster& monster, HudTypeSub& hudTypeSub) const {
    // The player's side is looked up at each call, and each unit gets an answer.
    hudTypeSub = hudTypeOfSide(monster, battleParam()->getPlayerTeamFlag(Session::teamId()));
    return true;
}

// --- Its beginning ---

void TeamArenaBattleSceneParam::adoptStart(int64_t tick) {
    // A tick of -1 stands for no start time and leaves the simulation as it is.
    if (tick == -1) return;
    simul()->pauseUntil(tick);
    startTick = tick;
    const int64_t now = GameTime::GetGameTick();
    // The countdown gets the seconds that are left. For a tick that has passed there is none,
    // though startTick is still set.
    if (ui_ && now < tick) ui_->ShowStart(GameTime::ticksToSec(tick - now));
}

Routine TeamArenaBattleSceneParam::createMatch(std::string command, std::string fieldId) {
    const auto answer = co_await MessageWindow::ShowConfirmWindowIfAsync(true, "want to be a observer");
    NetMsg::CheatServerCommand request;
    request.cmd = command;
    request.arg0 = fieldId;
    // Any other answer than Yes still sends the command, only without this argument.
    if (answer == MessageWindowResultType::Yes) request.arg1 = "observer";
    co_await NetMsgExtension::RequestRoutine(request, {});
}

// --- For tools ---

MobaSkillBuffList MobaSkillBuffSetting::ToUnit() const {
    MobaSkillBuffList made;
    // Editing the list once keeps an authored list without entries apart from one that is absent.
    if (spawns.present()) made.monsterIds.edit();
    // A missing spawn becomes 0 instead of being skipped, so the others keep their positions: the
    // second of three stays the second.
    for (const auto& spawn : spawns) made.monsterIds.edit().push_back(spawn ? spawn->spawnPoint.GenUid() : 0);
    if (buffs.present()) made.buffs.edit();
    for (const Unit& buff : buffs) made.buffs.edit().push_back(buff);
    made.duration = duration;
    made.isTeamBuff = isTeamBuff;
    return made;
}
List<MobaSkillBuffList> MobaSkillBuffSetting::toData(const AuthoredList<MobaSkillBuffSetting>& settings) {
    List<MobaSkillBuffList> made;
    if (settings.present()) made.edit();
    for (const MobaSkillBuffSetting& each : settings) made.edit().push_back(each.ToUnit());
    return made;
}

void TeamArenaBattleSceneParam::save(FieldData& data) const {
    TeamBattleSceneParam::save(data);
    // The data must be a TeamArenaData: the cast throws for another type, after the base has
    // written its part.
    auto& arena = dynamic_cast<TeamArenaData&>(data);
    arena.maxTeamMemberCount = maxTeamMemberCount;
    arena.playTimeLimitInSec = playTimeLimitInSec;
    arena.startDelayInSec = startDelayInSec;
}

} // namespace game
