/*
 * Runs the client side of a team arena battle: it holds the simulation back until the start tick,
 * hands entities to the interface and to the observers, and turns an author's settings into field
 * data. In doStartBattle one tick serves both the simulation's pause and the countdown in
 * TeamArenaUI, so the two end together. The interface may be missing, so ui_ is checked before
 * each call on it.
 */
#include "client/modes/competitions/TeamArenaBattleSceneParam.h"

#include "battle/params/BattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/tools/sandbox/TestController.h"
#include "client/tools/sandbox/TestKeyHandlers.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "core/generic/EnumUtil.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "core/time/GameTime.h"
#include "engine/templates/Authored.h"
#include "messages/system/ServerCommand.h"

namespace game {

AUTHORED(TeamArenaBattleSceneParam, TeamBattleSceneParam, maxTeamMemberCount, playTimeLimitInSec,
         startDelayInSec, teamItem0, teamItem1)
AUTHORED_RECORD(MobaSkillBuffSetting, spawns, buffs, duration, isTeamBuff)

// --- What others see ---

void TeamArenaBattleSceneParam::DestroyUI() {
    ObserverManager::DestroyUI(ui_);
}

void TeamArenaBattleSceneParam::onEntityAdded(Entity& entity) {
    if (ui_) ui_->onEntityAdded(entity);
    if (ObserverManager::Instance) ObserverManager::Instance->BringBack(entity);
}
void TeamArenaBattleSceneParam::onEntityRemoved(Entity& entity) {
    BattleSceneParam::onEntityRemoved(entity); // also after the result, when the interface has gone
    if (ui_) ui_->onEntityRemoved(entity);
}

// The side is judged against the flag of the player's own team. The result is true in every case,
// so the base class is not asked.
bool TeamArenaBattleSceneParam::GetHudTypeSub(const Monster& monster, HudTypeSub& hudTypeSub) const {
    hudTypeSub = hudTypeOfSide(monster, battleParam()->getPlayerTeamFlag(Session::teamId()));
    return true;
}

// --- Its beginning ---

void TeamArenaBattleSceneParam::doStartBattle(int64_t tick) {
    if (tick == -1) return;
    simul()->pauseUntil(tick);
    startTick = tick;
    const int64_t now = GameTime::GetGameTick();
    // Someone who arrives at or after the start tick gets no countdown. Before it, the distance in
    // ticks becomes the seconds that ShowStart waits.
    if (ui_ && now < tick) ui_->ShowStart(GameTime::ticksToSec(tick - now));
}

// Gives testers their keys once the player is in the new battle.
static Routine SetTestController(uint64_t lastBattle) {
    // A hero alone is not enough, as the one from the battle being left may still be there. The
    // changed state id tells the two battles apart.
    co_await until([=] { return CurrentBattle::hero() && CurrentBattle::getBattleStateId() != lastBattle; });
    TestController::init(TestKeyHandler_MobaTest::CreateInstance());
}

Routine TeamArenaBattleSceneParam::createMatch(std::string command, std::string fieldId) {
    const auto answer = co_await MessageWindow::ShowConfirmWindowIfAsync(true, "want to be a observer");
    NetMsg::CheatServerCommand request;
    request.cmd = command;
    request.arg0 = fieldId;
    // With an answer other than Yes, arg1 stays unset and the player takes part.
    if (answer == MessageWindowResultType::Yes) request.arg1 = "observer";
    // The state id must be read before the request goes out. Read afterwards, it could already be
    // that of the new battle, and the wait for a different id would go on.
    GlobalRoutine::Get(SetTestController(CurrentBattle::getBattleStateId()));
    co_await NetMsgExtension::RequestRoutine(request, {});
}

// --- For tools ---

MobaSkillBuffSetting::Unit MobaSkillBuffSetting::Unit::Parse(std::string_view text) {
    const auto words = split(text, ' ');
    if (words.size() < 2) throw FormatException("no buff: " + std::string(text));
    // The percent sign picks the kind of amount and is cut off before parsing: "50%" becomes
    // Rate(0.5), while "200" becomes Point(200).
    const bool isRate = words[1].ends_with('%');
    const auto number = parse<float>(words[1].substr(0, words[1].size() - (isRate ? 1 : 0)));
    Unit made;
    made.abilityType = EnumUtil<MonsterAbilityType>::Parse(words[0], false);
    made.amount = isRate ? Amount::Rate(number / 100) : Amount::Point(number);
    if (words.size() > 2) made.buffType = EnumUtil<MonsterStateType>::Parse(words[2], false);
    return made;
}
MobaSkillBuffList MobaSkillBuffSetting::ToUnit() const {
    MobaSkillBuffList made;
    // edit() is called even if the authored list has no elements, so that a present but empty list
    // is not treated like an absent one. The other lists here follow the same pattern.
    if (spawns.present()) made.monsterIds.edit();
    // An empty reference becomes 0 instead of being skipped, so the ids keep the positions of the
    // authored spawns.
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
    // The cast is to a reference, so field data of another kind throws std::bad_cast.
    auto& arena = dynamic_cast<TeamArenaData&>(data);
    arena.maxTeamMemberCount = maxTeamMemberCount;
    arena.playTimeLimitInSec = playTimeLimitInSec;
    arena.startDelayInSec = startDelayInSec;
}

} // namespace game
